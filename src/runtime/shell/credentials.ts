import { SecureStorage } from '@aparajita/capacitor-secure-storage'

/** The keychain of iOS, or storage encrypted with a key of the Android Keystore. */
export const credentials: typeof import('../credentials').credentials = {
  get: async (name) => (await SecureStorage.getItem(name).catch(() => null)) ?? '',
  set: (name, value) => SecureStorage.setItem(name, value),
  remove: (name) => SecureStorage.removeItem(name),
}
