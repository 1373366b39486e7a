const scanKeys = [
  'asset_number',
  'asset_nameplate',
  'location_number',
  'location_nameplate',
  'assetNumber',
  'assetNameplate',
  'locationNumber',
  'locationNameplate',
] as const

type ScanKey = (typeof scanKeys)[number]

/** What a code says: the assets and locations that it names, or else one word to search for. */
export type ScanCodeResult = Record<ScanKey, string | null> & { keyword: string }

/** The ways in which a label writes a key with its value, in the order in which they are tried. */
const writings: readonly ((key: string) => string)[] = [
  (key) => `(?:^|[{,])${key}:([^,|}]*)(?:[},]|$)`,
  (key) => `(?:^|,)${key}:([^,]*)(?:,|$)`,
  (key) => `(?:^|&)${key}=([^&]*)(?:&|$)`,
]
const inAddress = writings.slice(2)

/** The value that a code gives a key, as it stands there; keys are found in any case. */
export const getQueryString = (text: string, key: ScanKey): string | undefined => {
  const isAddress = text.includes('http') && text.includes('?')
  const searched = isAddress ? text.split('?')[1]! : text
  for (const writing of isAddress ? inAddress : writings) {
    const found = new RegExp(writing(key), 'i').exec(searched)
    if (found) return found[1]
  }
  return undefined
}

const record = (value: (key: ScanKey) => string | null) =>
  Object.fromEntries(scanKeys.map((key) => [key, value(key)])) as Record<ScanKey, string | null>

/** A code stays as it was read: whoever puts it into an address encodes it there. */
export const parseScanCode = (code: string): ScanCodeResult =>
  scanKeys.some((key) => code.includes(key))
    ? { ...record((key) => getQueryString(code, key) || null), keyword: '' }
    : { ...record(() => ''), keyword: code }
