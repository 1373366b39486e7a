/*
 * Builds the bodies that are sent to save an order or its draft. Both first pass the form through
 * `withoutHidden` with the blocks listed here, then share one common record; the order adds its
 * final status, an overtime report and the attachments. Nothing here changes the form, so values
 * held back from a record are still there for the next one.
 */
import { dashed } from '../server-time'
import { addressOf, sentAddress } from './address'
import { sentFields } from './fields'
import { collectedFiles, showsCustomer, showsProject, shownLines, type CreationForm } from './form'
import { withoutHidden, type Block } from './hidden'
import { bomEntries, isStored, sentLine } from './lines'
import { isBackEntry, sentTime } from './plan'
import { needShutOf } from './shutdown'
import { shows } from './switches'

export interface Creator {
  id: string
  phone?: string
  /** The first of the user's departments. */
  orgId?: string
}

/**
 * The first case that fits wins. A checklist with two selected items gives two sources and leaves
 * out `sourceId`; with none selected it falls through to a single source made of type and id.
 */
const sourcesOf = ({ entry: { sourceType, sourceId, sources, relatedTypeCode }, selectedCheckList }: CreationForm) => {
  if (relatedTypeCode || sourceType === 'CLL') return sources
  if (sourceType === 'CHECK-LIST' && selectedCheckList.length) {
    // The server reads these two in its own spelling.
    return selectedCheckList.map((item) => ({ source_type: 'Other', source_reference: item }))
  }
  return sourceType || sourceId ? [{ sourceType, sourceReference: sourceId }] : []
}

/**
 * Names members of `params`, which are sent while hidden if they still equal the source's. Faults
 * and shutdown are not listed because `withoutHidden` has rules of its own for them. Asset,
 * location and address are decided in `commonRecord` by their switches alone, whatever the source
 * had.
 */
const blocks: Block[] = [
  [showsCustomer, 'customerId', 'contacts', 'contactMobile', 'contactOther'],
  [showsProject, 'projectId', 'projectTaskId'],
  [({ switches }) => shows(switches.warrentySource), 'warranty'],
]

/** What an order and its draft have in common. */
const commonRecord = (form: CreationForm, creator: Creator, isDraft: boolean) => {
  // Expects a form that has been through `withoutHidden`: customer, project, warranty, shutdown
  // and faults are copied below with no further check of whether they show.
  const { params, switches, plan, shutdown, assignment, entry } = form
  // Without finished work this leaves just stored lines. Materials among them are sent again,
  // whereas costs and tools are filtered below to the unstored ones, so none of those remain.
  const { materialsDemand, materialsReturn, WoCostList, woToolEntryDTOList } = shownLines(form)
  // For finished work the planned times also serve as the actual ones, of the order and in the
  // `woop` members alike.
  const start = sentTime(plan.schedualedStart)
  const finish = sentTime(plan.schedualedFinish)
  // Order matters: the template's fields are spread after the fixed members, so a field called
  // `description` replaces the one from `params`. Faults come last and can't be replaced that way.
  return {
    name: params.name,
    description: params.description || null,
    priorityId: params.priorityId || null,
    woTypeId: params.typeId,
    siteId: params.siteId,
    assetId: (shows(switches.requiredAsset) && params.assetId) || null,
    locationId: (shows(switches.requiredLocation) && params.locationId) || null,
    schedualedStart: start,
    schedualedFinish: finish,
    durationSchedualed: plan.durationSchedualed,
    durationUom: plan.durationUom,
    createrId: creator.id,
    woWorkcenterId: form.woWorkCenterId || null,
    woWorkcenterPeopleId: form.woWorkCenterPeopleId || null,
    orgId: creator.orgId ?? null,
    mobile: creator.phone,
    contacts: params.contacts,
    contactMobile: params.contactMobile,
    contactOther: params.contactOther,
    userType: 'bd_customer',
    usingOrg: params.customerId || null,
    customer: params.customerId || null,
    ...sentAddress(shows(switches.addressConfig) ? form.addressDetail : addressOf()),
    workcenterId: assignment.workcenterId || null,
    workcenterPeopleId: assignment.workcenterPeopleId || null,
    actId: params.actId || null,
    actName: params.actName || null,
    warranty: params.warranty,
    needShut: needShutOf(shutdown),
    downtimeStart: sentTime(shutdown.downtimeStart),
    downtimeFinish: isBackEntry(plan) ? sentTime(shutdown.downtimeFinish) : null,
    workOrderSources: sourcesOf(form),
    woMaterials: materialsDemand.map((line) => sentLine(line, isDraft)),
    updateBomLines: bomEntries(materialsDemand),
    woReturnMaterials: materialsReturn.map((line) => sentLine(line, isDraft)),
    // The server adds these to those that it has.
    WoCostList: WoCostList.filter((line) => !isStored(line)),
    woToolEntryDTOList: woToolEntryDTOList.filter((line) => !isStored(line)),
    projectId: params.projectId || null,
    projectTaskId: params.projectTaskId || null,
    skdStatus: plan.skdStatus,
    relatedTypeCode: entry.relatedTypeCode,
    professionalClassId: params.managementClassId || null,
    failureTime: switches.isFailureType ? sentTime(params.failureTime) : null,
    ...(isBackEntry(plan) && {
      reworkPartList: [],
      saveWay: 'SUPPLEMENT',
      actualStart: start,
      actualFinish: finish,
      woopActualStart: start,
      woopActualFinish: finish,
    }),
    ...(!!entry.woId && { woId: entry.woId, billno: params.billno }),
    ...sentFields(form),
    ...(form.needSaveMal.length > 0 && {
      // Only a conversion takes over faults of a request as such.
      woFailures: form.needSaveMal.map((line) => ({
        ...line,
        failureSourceCode: (entry.conversion && line.failureSourceCode) || 'Manual',
      })),
    }),
  }
}

/** Its files are linked once it has an id. */
export const draftRecord = (form: CreationForm, creator: Creator) => ({
  status: 'DRAFT',
  ...commonRecord(withoutHidden(form, blocks), creator, true),
})

/** The body of the save. An order that is no draft any more keeps its status; finished work has `finishedStatus`. */
export const orderRecord = (filled: CreationForm, creator: Creator, finishedStatus = 'CLOSED') => {
  // Everything below must read this copy and not `filled`, or hidden values would slip into the
  // record.
  const form = withoutHidden(filled, blocks)
  const { entry, params, plan, overtimeReport: report } = form
  // A stored 'REJECTED' order stays 'REJECTED'. A new order or a stored draft gives a falsy value
  // here, and so becomes 'APPROVED', or `finishedStatus` for finished work. `woopStatus` doesn't
  // look at this: finished work sets it even where the order keeps its status.
  const storedStatus = entry.woId && params.status !== 'DRAFT' && params.status
  const attachmentInfo = collectedFiles(form)
  // A report may still be on the form after the plan has changed; it is sent only while
  // `overTimeReportTimeStamp` is set.
  return {
    status: storedStatus || (isBackEntry(plan) ? finishedStatus : 'APPROVED'),
    ...(isBackEntry(plan) && { woopStatus: finishedStatus }),
    ...commonRecord(form, creator, false),
    ...(!!form.overTimeReportTimeStamp &&
      report && {
        abnormalRptDTO: {
          ...report,
          planFinishTime: sentTime(report.planFinishTime ?? '', dashed.second),
          rptTime: sentTime(report.rptTime ?? '', dashed.second),
        },
      }),
    ...(attachmentInfo.length > 0 && { woFileLogs: { formMark: 'tova_workorders', attachmentInfo } }),
  }
}
