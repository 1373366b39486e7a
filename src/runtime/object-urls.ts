import { onScopeDispose } from 'vue'

/** Gives files in memory an address that views can show. It ends with the component, and so does what the file takes. */
export const useObjectUrls = () => {
  const addresses: string[] = []
  onScopeDispose(() => addresses.forEach((address) => URL.revokeObjectURL(address)))
  return (file: Blob) => {
    const address = URL.createObjectURL(file)
    addresses.push(address)
    return address
  }
}
