import { objectMembers } from './object'
import { emptyTexts } from './texts'

/** The plain values of a form. All are texts, and empty while not set. */
export const paramMembers = [
  'name',
  'description',
  /** Of a stored record. */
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
  'warranty',
  'warrantyText',
  'failureTime',
  ...objectMembers,
] as const

export const freshParams = () => emptyTexts(paramMembers)

export type Params = ReturnType<typeof freshParams>
