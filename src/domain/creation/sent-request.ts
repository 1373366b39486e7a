/*
 * Turns a filled creation form into the body that goes to the server, either as a draft or as a
 * submit. Both exports build on `commonRecord`, which passes the form through `withoutHidden` and
 * reads the result, so the two bodies differ only in the status code and the participants. The
 * output of `sentFields` is spread last and wins over a member of the same name.
 */
import { dashed } from '../server-time'
import { addressOf, sentAddress } from './address'
import { sentFields } from './fields'
import { collectedFiles, showsCustomer, type CreationForm } from './form'
import { withoutHidden, type Block } from './hidden'
import type { Creator } from './order-record'
import { sentTime } from './plan'
import { acceptanceLines, asksForFinish, asksForStart } from './request-choices'
import { needShutOf } from './shutdown'
import { shows } from './switches'

/**
 * Laid over a fault line that came with `entry.faults`, replacing the line's own values. The match
 * is by object identity, so a copy of such a line counts as a new one and goes out unchanged.
 */
const ofStoredRequest = {
  failureSourceCode: 'SR',
  partManualShow: false,
  riskManualShow: false,
  causeManualShow: false,
  remedyManualShow: false,
}

/**
 * The condition comes first in each entry, then the form members that depend on it.
 */
const blocks: Block[] = [
  [showsCustomer, 'customerId'],
  [({ switches }) => switches.appointment, 'maintenanceTime', 'appointmentCode', 'startTime', 'finishTime'],
  [({ switches }) => shows(switches.warrentySource), 'warranty'],
]

/**
 * Gives null both for a hidden setting and for an empty value: "INVISIBLE" with "5" gives null,
 * "REQUIRED" with "5" gives "5".
 */
const unlessHidden = (setting: string, value: string) => (shows(setting) && value) || null

const commonRecord = (filled: CreationForm, creator: Creator, statusCode: string) => {
  // Read from `form` below, not from `filled`, or a member would bypass the blocks above.
  const form = withoutHidden(filled, blocks)
  const { params, switches, assignment, shutdown, entry } = form
  const attachmentInfo = collectedFiles(form)
  // Empty ids become null, while names and contacts go out as they stand. `srSources` is left out
  // altogether when there are none, and a shutdown time goes only with an asset. `needShutOf`
  // gives 1 for the choices "0" and "1", 0 for "2", and null where nobody has chosen.
  return {
    name: params.name,
    id: params.srId || null,
    description: params.description,
    priorityId: params.priorityId || null,
    srTypeId: params.typeId,
    siteId: params.siteId,
    assetId: unlessHidden(switches.requiredAsset, params.assetId),
    locationId: unlessHidden(switches.requiredLocation, params.locationId),
    customerId: params.customerId || null,
    statusCode,
    reporterId: params.reporterId || null,
    orgId: params.orgId || null,
    mobile: creator.phone,
    contactMobile: params.contactMobile,
    contactOther: params.contactOther,
    contacts: params.contacts,
    workcenterId: assignment.workcenterId || null,
    workcenterName: assignment.workcenterName,
    workcenterPeopleId: assignment.workcenterPeopleId || null,
    workcenterPeopleName: assignment.workcenterPeopleName,
    userPicture: assignment.workcenterPeopleName.slice(-1),
    userPictureType: 'text',
    warranty: params.warranty,
    maintenanceTime: params.maintenanceTime || 'ANY',
    appointmentCode: params.appointmentCode,
    // Another kind of appointment may have left its times on the form.
    startTime: !switches.appointment || asksForStart(form) ? sentTime(params.startTime) : null,
    finishTime: !switches.appointment || asksForFinish(form) ? sentTime(params.finishTime) : null,
    srFailureDTOList: form.needSaveMal.map((line) =>
      entry.faults.includes(line) ? { ...line, ...ofStoredRequest } : line,
    ),
    fileLogs: attachmentInfo.length ? [{ formMark: 'tova_servicerequest', attachmentInfo }] : [],
    // The server takes an empty list for none.
    relatedTypeCode: entry.relatedTypeCode || [],
    ...(entry.sources.length > 0 && { srSources: entry.sources }),
    ...sentAddress(shows(switches.addressConfig) ? form.addressDetail : addressOf()),
    shutdownTime: params.assetId ? sentTime(shutdown.downtimeStart) : null,
    needShut: needShutOf(shutdown),
    failureTime: switches.isFailureType ? sentTime(params.failureTime, dashed.second) : null,
    professionalClassId: unlessHidden(switches.professionalConfig, params.managementClassId),
    srAcceptList: acceptanceLines(form).map((line) => ({
      professionalClassId: line.managementClassId || null,
      workcenterId: line.assignment.workcenterId || null,
      workcenterPeopleId: line.assignment.workcenterPeopleId || null,
    })),
  }
}

/**
 * `sentFields` gets the form as it was filled, not the copy that `commonRecord` makes for itself.
 */
export const requestDraft = (form: CreationForm, creator: Creator) => ({
  ...commonRecord(form, creator, 'DRAFT'),
  ...sentFields(form),
})

/** The body of the submit; `participants` are chosen when the server has asked for them. */
export const requestRecord = (form: CreationForm, creator: Creator, participants: readonly string[] = []) => ({
  ...commonRecord(form, creator, 'APPROVED'),
  participantIds: participants.join(',') || null,
  ...sentFields(form),
})
