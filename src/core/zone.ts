/** Names that the server uses and the IANA time-zone database lacks. */
const otherNames: Record<string, string> = { Hawaii: 'Pacific/Honolulu' }

const fallback = 'Asia/Shanghai'
let zone = fallback

/**
 * The zone that the user's dates are read in: a zone's name, or "GMT+8". The signs of the IANA "Etc/" zones are
 * inverted: UTC+8 is Etc/GMT-8.
 */
export const setUserZone = (value: string | undefined) => {
  const [, sign, hours] = /^GMT([+-])(.+)/.exec(value ?? '') ?? []
  zone = sign ? `Etc/GMT${sign === '+' ? '-' : '+'}${hours}` : (otherNames[value ?? ''] ?? (value || fallback))
}

export const userZone = () => zone
