import { shallowReactive } from 'vue'

/** The addresses of pictures that could not be shown. Once the network is back, they are asked for again. */
export const createMissingPictures = () => {
  const missing = shallowReactive(new Set<string | undefined>())
  return {
    has: (address?: string) => missing.has(address),
    add(address?: string) {
      missing.add(address)
      addEventListener('online', () => missing.delete(address), { once: true })
    },
  }
}
