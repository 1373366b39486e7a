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
  return [
    row(1, 'WC-M', words('设备维修部', 'Maintenance'), 0, 0),
    row(2, 'WC-ME', words('机械维修班', 'Mechanical Crew'), 1, 0),
    row(3, 'WC-EL', words('电气维修班', 'Electrical Crew'), 1, 0),
    row(4, 'WC-P2', words('二厂维修班', 'Plant 2 Crew'), 1, 1),
    row(5, 'WC-SV', words('客户服务台', 'Service Desk'), 0, 0, 'SERVICE'),
  ]
}
