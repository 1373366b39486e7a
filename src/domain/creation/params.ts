import { emptyTexts } from '../texts'
import { objectMembers } from './object'

/** The plain values of a form. All are texts, and empty while not set. */
export const paramMembers = [
  'name',
  'description',
  /** Of a stored record. */
  'srId',
  'billno',
  'status',
  'siteId',
  'siteName',
  'typeId',
  'typeName',
  'managementClassId',
  'managementClassName',
  'priorityId',
  'priorityName',
  'priorityDesc',
  'projectId',
  'projectName',
  'projectTaskId',
  'projectTaskName',
  'actId',
  'actName',
  'customerId',
  'customerName',
  'contacts',
  'contactMobile',
  'contactOther',
  /** The department that is shown under a contact who is a user. */
  'contactMainOrg',
  /** Who reports a request, and his department. */
  'reporterId',
  'orgId',
  'assetCategoryId',
  /** When the reporter wants the work done. */
  'maintenanceTime',
  'appointmentCode',
  'startTime',
  'finishTime',
  'warranty',
  'warrantyText',
  'failureTime',
  ...objectMembers,
] as const

export const freshParams = () => emptyTexts(paramMembers)

export type Params = ReturnType<typeof freshParams>
