/*
 * Turns a centre's site names into records; their order counts, since locations and work centres
 * pick a site by its index.
 */
import type { Centre } from '../centres'
import { id, type Words } from '../values'

export interface Site {
  id: string
  number: string
  name: Words
}

export const seedSites = (centre: Centre): Site[] =>
  centre.sites.map((name, n) => ({ id: id('sites', n + 1), number: `S${n + 1}`, name }))
