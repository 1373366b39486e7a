import table from './time-zones.tsv?raw'

/** A zone that users may choose. */
export interface TimeZone {
  /** The server's own, by which it is told of the choice. */
  id: string
  /** The name in the time-zone database, or "GMT+8". */
  number: string
  /** Its best known city, in Chinese. */
  simplecode: string
  /** Begins with the offset: "（GMT+08：00）北京，重庆". */
  name: string
}

/** In the order in which they are offered; where several share an offset, the first stands for it. */
export const timeZoneList: readonly TimeZone[] = table
  .trim()
  .split(/\r?\n/)
  .slice(1)
  .map((line) => {
    const [id = '', number = '', simplecode = '', name = ''] = line.split('\t')
    return { id, number, simplecode, name }
  })

/**
 * The choice that fits the zone of the device. Devices that only know an offset call it "Etc/GMT-8", counted the
 * other way round, for eight hours ahead.
 */
export const zoneOfDevice = (deviceZone: string): TimeZone | undefined => {
  const [, sign, hours = ''] = /^Etc\/GMT([+-])(\d+)/.exec(deviceZone) ?? []
  const offset = sign && `GMT${sign === '-' ? '+' : '-'}${hours.padStart(2, '0')}`
  return (
    timeZoneList.find(({ number }) => number === deviceZone) ??
    (offset ? timeZoneList.find(({ name }) => name.includes(offset)) : undefined)
  )
}
