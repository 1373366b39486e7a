import { SecureStorage } from '@aparajita/capacitor-secure-storage'

/** The system's keychain, or storage sealed by its keystore. */
export const credentials: typeof import('../credentials').credentials = {
  get: async (name) => (await SecureStorage.getItem(name).catch(() => null)) ?? '',
  set: (name, value) => SecureStorage.setItem(name, value),
  remove: (name) => SecureStorage.removeItem(name),
}
