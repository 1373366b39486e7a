/*
 * Keeps named secrets as text, in the shell's store where there is one and otherwise encrypted in
 * IndexedDB. There a single AES-GCM key, made at its first use, serves all values. Reading answers
 * with an empty string when there is nothing to give, while a failure to write or remove reaches
 * the caller.
 */
import { openDatabase, type Database } from './database'
import { shell } from './device/shell'

/**
 * The protected store for secrets such as the kept password. In a browser each value is encrypted with a
 * non-extractable key; without Web Crypto, which needs HTTPS or localhost, nothing is kept.
 */
const open = () => openDatabase('orvane-credentials', ['keys', 'values'])

interface Sealed {
  iv: Uint8Array<ArrayBuffer>
  data: ArrayBuffer
}

const available = () => typeof crypto !== 'undefined' && !!crypto.subtle && typeof indexedDB !== 'undefined'

const ownKey = async (db: Database): Promise<CryptoKey> => {
  const kept = (await db.get('keys', 'own')) as CryptoKey | undefined
  if (kept) return kept
  const fresh = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  await db.put('keys', 'own', fresh)
  return fresh
}

const inBrowser = {
  async get(name: string): Promise<string> {
    try {
      if (!available()) return ''
      const db = await open()
      const sealed = (await db.get('values', name)) as Sealed | undefined
      if (!sealed) return ''
      // Needs the very iv and key used for encrypting. With another key AES-GCM rejects the data,
      // and the value counts as not kept.
      const data = await crypto.subtle.decrypt({ name: 'AES-GCM', iv: sealed.iv }, await ownKey(db), sealed.data)
      return new TextDecoder().decode(data)
    } catch {
      return ''
    }
  },

  async set(name: string, value: string) {
    if (!available()) return
    const db = await open()
    // A new iv for each write, also under the same name: AES-GCM must not use one twice with the
    // same key. It is no secret and lies beside the data.
    const iv = crypto.getRandomValues(new Uint8Array(12))
    const data = await crypto.subtle.encrypt({ name: 'AES-GCM', iv }, await ownKey(db), new TextEncoder().encode(value))
    await db.put('values', name, { iv, data } satisfies Sealed)
  },

  async remove(name: string) {
    if (!available()) return
    await (await open()).remove('values', name)
  },
}

export const credentials: typeof inBrowser = {
  get: (name) => (shell?.credentials ?? inBrowser).get(name),
  set: (name, value) => (shell?.credentials ?? inBrowser).set(name, value),
  remove: (name) => (shell?.credentials ?? inBrowser).remove(name),
}
