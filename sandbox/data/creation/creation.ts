/*
 * Builds fixed starting rows for creating work orders, as plain data that points to the company's
 * existing records by id. Assets, types and work centres are looked up by their readable numbers,
 * so the company passed in must already hold them.
 */
import type { Company } from '..'
import { id, words, type Calendar } from '../values'

/** What the company has laid down for new work orders: standard activities, service times, warranties. */
export const seedCreation = ({ assets, workOrderTypes, workCentres }: Company, { at }: Calendar) => {
  // The "!" does nothing at run time: a number that no row has ends the seeding with a TypeError.
  const idOf = (rows: { id: string; number: string }[], wanted: string) =>
    rows.find(({ number }) => number === wanted)!.id
  // Keeps the first ten characters only, so that the bounds of a warranty carry no time.
  const day = (days: number) => at(days, '00:00').slice(0, 10)
  // The number n must be that of the matching catalogue entry, hence 1, 3 and 5 below instead of a
  // running count.
  const activity = (n: number, type: string, assetNumbers: string[], hours: number, needShut: boolean) => ({
    // The lists name an order's activity by the catalogue's entry of the same id.
    id: id('activities', n),
    typeId: idOf(workOrderTypes, type),
    assetIds: assetNumbers.map((number) => idOf(assets, number)),
    priorityId: id('priorities', 3),
    workCentreId: idOf(workCentres, 'WC-ME'),
    hours,
    needShut,
  })
  return {
    standardActivities: [
      { ...activity(1, 'MAINT', ['A-2001', 'A-2002'], 2, true), name: words('空压机换油', 'Compressor oil change') },
      {
        ...activity(3, 'REPAIR', ['A-2003', 'A-2004'], 3, true),
        name: words('更换机械密封', 'Replace the mechanical seal'),
      },
      {
        ...activity(5, 'INSPECT', ['A-2006'], 1, false),
        name: words('开关柜红外测温', 'Thermal scan of the switchgear'),
      },
    ],
    serviceTimes: [{ id: id('serviceTimes', 1), typeId: idOf(workOrderTypes, 'REPAIR'), hours: 4 }],
    warranties: [
      { id: id('warranties', 1), assetId: idOf(assets, 'A-2003'), from: day(-300), to: day(400) },
      { id: id('warranties', 2), assetId: idOf(assets, 'A-1001'), from: day(-1500), to: day(-400) },
    ],
  }
}
