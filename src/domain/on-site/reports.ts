/*
 * Builds an abnormal report as plain data, tests it for gaps and shapes it for the server.
 * `newReport` starts it without a reporter, and what `reporterOf` returns has the same members as
 * that blank part, so it can be spread over it. The checks are entries for `firstGap`, which stops
 * at the first one that finds a gap. `reportToSend` takes `woId`, `woopId` and `woTypeId` from the
 * task, since a new report holds null or nothing for them.
 */
import { hasId } from '../ids'
import type { Check } from '../ordered-checks'
import { sentSecond } from '../server-time'
import type { Text } from '../texts'

export interface Reporter {
  rptWorkcenterId: Text
  rptWorkcenterName: Text
  rptWcPeopleId: Text
  rptWcPeopleName: Text
  /** The address of the reporter's picture or, with the type "text", two characters of the name. */
  reporterPicture: string
  reporterPictureType: string
}

/** The declaration that work will overrun its time, or go otherwise than planned. */
export interface AbnormalReport extends Reporter {
  id?: string
  mgmtClassId: Text
  woId: Text
  rpterOrgId: Text
  slaRuleId: Text
  woTypeId: Text
  relatedAbRptId: Text
  types: string
  typeName: string
  reasons: string
  planFinishTime: Text
  predictEffect: string
  remedy: string
  temporaryCtl: string
  notes: string
  rptTime: Text
}

export const noReporter: Reporter = {
  rptWorkcenterId: null,
  rptWorkcenterName: '',
  rptWcPeopleId: null,
  rptWcPeopleName: '',
  reporterPicture: '',
  reporterPictureType: '',
}

/**
 * A person id that `hasId` refuses, such as "0", becomes null; as a non-empty string it would pass
 * `reporterCheck`. The centre's id is taken over untested. The picture is the end of the name:
 * "Anna" gives "na".
 */
export const reporterOf = (centre: { id?: Text; name?: Text }, person: { id?: Text; name?: Text }): Reporter => ({
  rptWorkcenterId: centre.id ?? null,
  rptWorkcenterName: centre.name ?? null,
  rptWcPeopleId: hasId(person.id) ? person.id : null,
  rptWcPeopleName: person.name ?? '',
  reporterPicture: person.name?.slice(-2) ?? '',
  reporterPictureType: 'text',
})

export const newReport = (rptTime: string): AbnormalReport => ({
  mgmtClassId: null,
  woId: null,
  rpterOrgId: null,
  slaRuleId: null,
  woTypeId: null,
  relatedAbRptId: null,
  types: '',
  typeName: '',
  reasons: '',
  planFinishTime: null,
  predictEffect: '',
  remedy: '',
  temporaryCtl: '',
  notes: '',
  rptTime,
  ...noReporter,
})

/**
 * Null, undefined and an empty string count as missing, while a string of blanks passes. The same
 * `field` is read from the report and names the element to mark.
 */
const lacking = (field: keyof AbnormalReport, title: string, text: string): Check<AbnormalReport> => ({
  missing: (report) => !report[field],
  title,
  text,
  field,
})

/**
 * The order decides which gap is told: with `reasons` and `planFinishTime` both empty, only
 * `reasons` is reported.
 */
export const reportChecks = [
  lacking('types', 'LBL_PLEASE_SELECT', 'LBL_DCL_DECLARATION_TYPE'),
  lacking('reasons', 'LBL_INPUT_GENERAL_HINT', 'LBL_DCL_REASONS'),
  lacking('planFinishTime', 'LBL_PLEASE_SELECT', 'LBL_DATE_PLANNED_END'),
  lacking('predictEffect', 'LBL_INPUT_GENERAL_HINT', 'LBL_DCL_ESTIMATED_EFFECTS'),
  lacking('rptTime', 'LBL_PLEASE_SELECT', 'LBL_DCL_REPORT_TIME'),
]

/**
 * Not part of `reportChecks`, so a form that needs a reporter has to add it.
 */
export const reporterCheck = lacking('rptWcPeopleId', 'LBL_PLEASE_SELECT', 'LBL_DCL_REPORTER')

/** A task's report as the server takes it: no names, no pictures. */
export const reportToSend = (report: AbnormalReport, task: { woId: string; woopId: string; woTypeId?: Text }) => ({
  mgmtClassId: null,
  woId: task.woId,
  woopId: task.woopId,
  woTypeId: task.woTypeId,
  rpterOrgId: report.rpterOrgId,
  slaRuleId: null,
  relatedAbRptId: report.relatedAbRptId,
  types: report.types,
  reasons: report.reasons,
  predictEffect: report.predictEffect,
  remedy: report.remedy,
  temporaryCtl: report.temporaryCtl,
  notes: report.notes,
  planFinishTime: sentSecond(report.planFinishTime),
  rptTime: sentSecond(report.rptTime),
  rptWorkcenterId: report.rptWorkcenterId,
  rptWcPeopleId: report.rptWcPeopleId,
})
