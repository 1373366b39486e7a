import { seedCatalogue } from './base/catalogue'
import { seedFileLinks, seedFiles } from './capture/files'
import type { Centre } from './centres'
import { seedChecks } from './checks/checks'
import { seedCreation } from './creation/creation'
import { seedCustomers } from './customers/customers'
import { seedFaults } from './faults/faults'
import { seedQuestions, type Answers } from './home/appraisals'
import { seedMessages } from './home/messages'
import { seedArticles } from './knowledge/articles'
import { seedBoms } from './materials/boms'
import { seedMaterialBooks } from './materials/task-materials'
import { seedAssets, seedLocations } from './objects/places'
import { seedSites } from './objects/sites'
import { seedOnSite } from './on-site/on-site'
import { seedMembers, seedPeople } from './people/people'
import { seedWorkCentres } from './people/work-centres'
import { seedRequestHistory } from './requests/history'
import { seedAlerts, seedRequests } from './requests/requests'
import { seedSales } from './sales/sales'
import { seedSolutions } from './solutions/solutions'
import { seedTransfers } from './stock/transfers'
import { seedTaskHistory } from './tasks/history'
import { seedWork } from './tasks/work'
import { seedWorkOrderTypes } from './tasks/work-order-types'
import { calendarOf } from './values'

/** What all topics build on: the plant, its people and their work. */
const seedCompany = (centre: Centre, now: Date) => {
  const calendar = calendarOf(now)
  const sites = seedSites(centre)
  const locations = seedLocations(sites)
  const assets = seedAssets(locations)
  const workCentres = seedWorkCentres(sites)
  const people = seedPeople()
  const members = seedMembers(people, workCentres)
  const workOrderTypes = seedWorkOrderTypes()
  const work = seedWork({ people, members, workCentres, workOrderTypes, assets }, calendar)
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
    customers: seedCustomers(),
    questions: seedQuestions(),
    answers: new Map() as Answers,
    requests: seedRequests(people, assets, calendar),
    alerts: seedAlerts(assets, calendar),
    messages: seedMessages(people, work.workOrders, work.tasks, calendar),
    files: seedFiles(),
    fileLinks: seedFileLinks(calendar),
    /** Who is signed in on which phone, by the phone's push client id. */
    devices: new Map<string, string>(),
  }
}

export type Company = ReturnType<typeof seedCompany>

/**
 * The books of one data centre as they stand when the server starts; their dates lie around `now`. Each topic adds its
 * tables in one line, and may read what stands above it.
 */
export const seed = (centre: Centre, now: Date) => {
  const company = seedCompany(centre, now)
  const calendar = calendarOf(now)
  return {
    ...company,
    ...seedFaults(company),
    ...seedBoms(company),
    ...seedMaterialBooks(company, centre, calendar),
    transfers: seedTransfers(company, calendar),
    ...seedOnSite(company, calendar),
    ...seedArticles(calendar),
    ...seedCreation(company, calendar),
    ...seedChecks(company, calendar),
    ...seedTaskHistory(company, calendar),
    ...seedRequestHistory(company, calendar),
    ...seedSolutions(company, calendar),
    ...seedSales(company, calendar),
    /** What phones have uploaded, entry by entry, as JSON. */
    uploaded: [] as string[],
  }
}

export type Data = ReturnType<typeof seed>

/** The record with an id; a reference that leads nowhere is a fault of the books. */
export const byId = <Row extends { id: string }>(rows: Row[], id: string): Row => {
  const row = rows.find((each) => each.id === id)
  if (!row) throw new Error(`No record ${id}`)
  return row
}
