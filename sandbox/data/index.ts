import { seedQuestions, type Answers } from './appraisals'
import { seedArticles } from './articles'
import { seedCatalogue } from './catalogue'
import type { Centre } from './centres'
import { seedCustomers } from './customers'
import { seedFileLinks, seedFiles } from './files'
import { seedMessages } from './messages'
import { seedMembers, seedPeople } from './people'
import { seedAssets, seedLocations } from './places'
import { seedAlerts, seedRequests } from './requests'
import { seedSites } from './sites'
import { calendar } from './values'
import { seedWork } from './work'
import { seedWorkCentres } from './workCentres'
import { seedWorkOrderTypes } from './workOrderTypes'

/** The books of one data centre as they stand when the server starts; their dates lie around `now`. */
export const seed = (centre: Centre, now: Date) => {
  const at = calendar(now)
  const sites = seedSites(centre)
  const locations = seedLocations(sites)
  const assets = seedAssets(locations)
  const workCentres = seedWorkCentres(sites)
  const people = seedPeople()
  const members = seedMembers(people, workCentres)
  const workOrderTypes = seedWorkOrderTypes()
  const work = seedWork({ people, members, workCentres, workOrderTypes, assets }, at)
  return {
    sites,
    locations,
    assets,
    workCentres,
    people,
    members,
    workOrderTypes,
    ...seedCatalogue(),
    ...work,
    ...seedArticles(at),
    customers: seedCustomers(),
    questions: seedQuestions(),
    answers: new Map() as Answers,
    requests: seedRequests(people, assets, at),
    alerts: seedAlerts(assets, at),
    messages: seedMessages(people, work.workOrders, work.tasks, now),
    files: seedFiles(),
    fileLinks: seedFileLinks(now),
    /** Who is signed in on which phone, by the phone's push client id. */
    devices: new Map<string, string>(),
  }
}

export type Data = ReturnType<typeof seed>

/** The record with an id; a reference that leads nowhere is a fault of the books. */
export const byId = <Row extends { id: string }>(rows: Row[], id: string): Row => {
  const row = rows.find((each) => each.id === id)
  if (!row) throw new Error(`No record ${id}`)
  return row
}
