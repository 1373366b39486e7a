import { constants, generateKeyPairSync, privateDecrypt, type KeyObject } from 'node:crypto'

const keyLife = 10 * 60_000

/** Removes the PKCS #1 v1.5 padding of a decrypted block: 0, 2, at least eight random bytes, 0, then the text. */
const unpad = (block: Buffer) => {
  const end = block.indexOf(0, 2)
  return block[0] === 0 && block[1] === 2 && end >= 10 ? block.subarray(end + 1).toString('utf8') : undefined
}

/**
 * Hands out the RSA public key that passwords are encrypted with. The caller names its attempt by an access key, which
 * is valid for one attempt and expires.
 */
export const createKeyDesk = (now: () => Date) => {
  let pair: { publicKey: KeyObject; privateKey: KeyObject } | undefined
  const keyPair = () => (pair ??= generateKeyPairSync('rsa', { modulusLength: 2048 }))
  const handedOut = new Map<string, number>()

  return {
    handOut: (accessKey: string) => {
      handedOut.set(accessKey, now().getTime())
      return keyPair().publicKey.export({ type: 'spki', format: 'der' }).toString('base64')
    },

    /** The password behind a Base64 cipher text, or undefined when the attempt or the cipher text is not valid. */
    open: (accessKey: string, cipher: string) => {
      const since = handedOut.get(accessKey)
      if (since === undefined || !handedOut.delete(accessKey) || now().getTime() - since > keyLife) return undefined
      try {
        // Node versions differ in whether they remove this padding themselves, so it is always done here.
        const block = privateDecrypt(
          { key: keyPair().privateKey, padding: constants.RSA_NO_PADDING },
          Buffer.from(cipher, 'base64'),
        )
        return unpad(block)
      } catch {
        return undefined
      }
    },
  }
}
