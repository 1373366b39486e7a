/** A text per language, as the server sends names and statuses. */
export interface Words {
  zh_CN: string
  en_US: string
}

export type Language = keyof Words

export const words = (zh_CN: string, en_US: string): Words => ({ zh_CN, en_US })

const areas = {
  people: 1,
  sites: 2,
  locations: 3,
  assets: 4,
  workCentres: 5,
  members: 6,
  workOrderTypes: 7,
  organisation: 8,
} as const

/**
 * Ids have 19 figures, more than a number holds, and neighbours differ by one:
 * a client that reads them as numbers mixes records up at once.
 */
export const id = (area: keyof typeof areas, n: number) =>
  String(1_680_000_000_000_000_000n + BigInt(areas[area]) * 1_000_000_000_000n + BigInt(n))

/** Wall-clock text of the company's zone, eight hours ahead of UTC all year. */
export const clock = (moment: Date) => new Date(moment.getTime() + 8 * 3_600_000).toISOString().slice(0, 19).replace('T', ' ')
