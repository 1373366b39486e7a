import { onScopeDispose } from 'vue'

/** Makes object URLs of files in memory. They are revoked with the component, which frees the memory. */
export const useObjectUrls = () => {
  const addresses: string[] = []
  onScopeDispose(() => addresses.forEach((address) => URL.revokeObjectURL(address)))
  return (file: Blob) => {
    const address = URL.createObjectURL(file)
    addresses.push(address)
    return address
  }
}
