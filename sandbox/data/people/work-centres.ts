/*
 * Seeds the tree of work centres and keeps, apart from it, the map positions of their workshops. A
 * centre takes its site from the list passed in, so the sites must be seeded first. The workshops
 * are tied to the centres only by number, such as WC-ME, so a renumbered centre must change in
 * both places.
 */
import type { Site } from '../objects/sites'
import { id, words, type Words } from '../values'

export interface WorkCentre {
  id: string
  number: string
  name: Words
  parentId: string
  siteId: string
  /** What the centre does; an empty kind counts as maintenance. */
  kind: string
}

export const seedWorkCentres = (sites: Site[]): WorkCentre[] => {
  // The two references count differently: parent is a row number from 1, with 0 for none, while
  // site is an index from 0. The Plant 2 Crew passes 1 for both and so gets the first centre and
  // the second site.
  const row = (
    n: number,
    number: string,
    name: Words,
    parent: number,
    site: number,
    kind = 'MAINTAIN',
  ): WorkCentre => ({
    id: id('workCentres', n),
    number,
    name,
    parentId: parent ? id('workCentres', parent) : '0',
    siteId: sites[site]!.id,
    kind,
  })
  // Row numbers must match positions, since parents go by number but seedMembers goes by position.
  // The tree is three levels deep at WC-IC, which is under WC-EL and so under WC-M.
  return [
    row(1, 'WC-M', words('设备维修部', 'Maintenance'), 0, 0),
    row(2, 'WC-ME', words('机械维修班', 'Mechanical Crew'), 1, 0),
    row(3, 'WC-EL', words('电气维修班', 'Electrical Crew'), 1, 0),
    row(4, 'WC-P2', words('二厂维修班', 'Plant 2 Crew'), 1, 1),
    row(5, 'WC-SV', words('客户服务台', 'Service Desk'), 0, 0, 'SERVICE'),
    row(6, 'WC-IC', words('仪控组', 'Instrument Team'), 3, 0),
    row(7, 'WC-WH', words('仓储维修班', 'Store Crew'), 0, 2),
  ]
}

/** Where the centres have their workshops, by number. The service desk has none. */
export const workshops: Record<string, { mapLat: number; mapLng: number; name: Words }> = {
  'WC-M': { mapLat: 28.2282, mapLng: 112.9388, name: words('泵站路1号', '1 Pump Station Road') },
  'WC-ME': { mapLat: 28.2291, mapLng: 112.9402, name: words('泵站路3号', '3 Pump Station Road') },
  'WC-EL': { mapLat: 28.2273, mapLng: 112.9411, name: words('泵站路5号', '5 Pump Station Road') },
  'WC-P2': { mapLat: 28.1964, mapLng: 112.8871, name: words('泵站路388号', '388 Pump Station Road') },
  'WC-WH': { mapLat: 28.2655, mapLng: 112.9012, name: words('泵站路402号', '402 Pump Station Road') },
}
