import type { Centre } from './centres'
import { seedMembers, seedPeople } from './people'
import { seedSites } from './sites'
import { seedWorkCentres } from './workCentres'
import { seedWorkOrderTypes } from './workOrderTypes'

/** The books of one data centre as they stand when the server starts. */
export const seed = (centre: Centre) => {
  const sites = seedSites(centre)
  const workCentres = seedWorkCentres(sites)
  const people = seedPeople()
  return {
    sites,
    workCentres,
    people,
    members: seedMembers(people, workCentres),
    workOrderTypes: seedWorkOrderTypes(),
  }
}

export type Data = ReturnType<typeof seed>
