/*
 * Builds the objects from which other forms start when they are opened on a request. Conversion to
 * a work order and re-editing share a common head with the source and its faults; re-editing adds
 * the former entries, the address and the extended fields, while an outsourcing application gets a
 * flat object of its own. On the way to re-editing, ids that name nothing become null and members
 * take the names of the form.
 */
import type { FaultLine } from '../faults/fault-line'
import { hasId } from '../ids'
import { serverTime, slashed } from '../server-time'
import type { RequestField } from './request-fields'
import type { RequestRecord } from './request-record'

/** The `sourceData` with which a request opens a creation form. */

interface OpenRequest {
  srDetailData: RequestRecord
  malShowContent: readonly FaultLine[]
}

type Text = string | null | undefined

/**
 * An id of "0" stands for none, so a form that got it unchanged would hold an asset or a place
 * that doesn't exist.
 */
const idOrNull = (id: Text) => (hasId(id) ? id : null)
/**
 * A missing time stays an empty text and is never handed to serverTime. Just the start and finish
 * times pass through here; the failure, shutdown and maintenance times keep the server's text.
 */
const minuteText = (time: Text) => (time ? serverTime(time).format(slashed.minute) : '')

/**
 * The fault lines are passed on as the same array, not as a copy.
 */
const sourceOf = ({ srDetailData, malShowContent }: OpenRequest) => ({
  sourceId: srDetailData.srId,
  sourceType: 'SR',
  sourceMalfunction: malShowContent,
  changeWorkCenter: true,
})

/** To make a work order of the acceptance line at a position. The form reads the request itself. */
export const conversionRequest = (open: OpenRequest, srAcceptListIndex: number) => ({
  ...sourceOf(open),
  srAcceptListIndex,
})

const formerEntries = (request: RequestRecord) => {
  // The classes of the lines are joined by commas into two parallel texts: ids 7 and 9 give "7,9".
  // A line without a class leaves an empty slot, so positions still match. Without lines the ids
  // are null but the names an empty text.
  const lines = request.srAcceptList ?? []
  // The location's name falls back to the auxiliary display when the main one is empty, not only
  // when it is absent. The picture is the last two characters of the person's name: "Anna" gives
  // "na".
  return {
    srId: request.srId,
    statusCode: request.statusCode,
    name: request.srName,
    description: request.description,
    siteId: request.srSiteId,
    siteName: request.srSiteName,
    srTypeId: request.srTypeId,
    srTypeName: request.srTypeName,
    locationId: idOrNull(request.srLocationId),
    locationName: request.srLocationMainDisplay || request.srLocationAuxDisplay,
    locationMainDisplay: request.srLocationMainDisplay,
    locationAuxDisplay: request.srLocationAuxDisplay,
    assetId: idOrNull(request.srAssetId),
    assetName: request.srAssetName,
    assetNumber: request.srAssetNumber,
    assetNameplate: request.srAssetNameplate,
    treeAssetDisplay: request.treeAssetDisplay,
    customerId: request.customerId,
    customerName: request.customerName,
    priorityId: request.srPriorityId,
    priorityName: request.srPriorityName,
    priorityDesc: request.srPriorityDescription,
    warranty: request.warranty,
    warrantyText: request.warrantyText?.zh_CN ?? '',
    workcenterId: idOrNull(request.workCenterId),
    workcenterName: request.workCenterName,
    workcenterPeopleId: idOrNull(request.workCenterPeopleId),
    workcenterPeopleName: request.workCenterPeopleName,
    userPictureType: 'text',
    userPicture: (request.workCenterPeopleName ?? '').slice(-2),
    reporterId: request.srReporterId,
    reporterOrgId: request.srOrgId,
    orgId: request.srOrgId,
    orgName: request.srOrgName,
    contacts: request.contacts,
    contactMobile: request.contactMobile,
    contactOther: request.contactOther,
    failureTime: request.failureTime,
    shutdownTime: request.shutdownTime,
    needShut: request.needShut,
    appointmentCode: request.appointmentCode,
    appointmentCodeText: request.appointmentName?.zh_CN ?? '',
    maintenanceTime: request.maintenanceTime,
    maintenanceTimeText: request.maintenanceTimeText?.zh_CN ?? '',
    startTime: minuteText(request.startTime),
    finishTime: minuteText(request.finishTime),
    mapLocSource: request.mapLocSourceName ? 'MAP_LOCATION' : '',
    managementClassId: lines.length ? lines.map((line) => line.professionalClassId).join() : null,
    managementClassName: lines.map((line) => line.professionalClassName).join(),
    managementClassArray: lines,
  }
}

/** To go on with a draft, or to mend a rejected request. */
export const reEditRequest = (
  open: OpenRequest & { extendedFields: readonly RequestField[] },
  newKey: () => string,
) => {
  const request = open.srDetailData
  // Without a map location the members read from it are undefined, while customerAddId still comes
  // from the request itself.
  const place = request.mapLocation ?? {}
  // newKey is called once for each extended field, and after the spread, so its result replaces a
  // key that the field already had.
  return {
    ...sourceOf(open),
    allowAssignWorkCenter: false,
    createWoParam: formerEntries(request),
    addressDetail: {
      address: place.addressName,
      longitude: place.mapLng,
      latitude: place.mapLat,
      countryName: place.country,
      provinceName: place.province,
      cityName: place.city,
      addressDesc: place.addressDesc,
      customerAddId: request.customerAddId,
    },
    extendedFields: open.extendedFields.map((field) => ({
      ...field,
      key: newKey(),
      fieldEditable: !field.fieldsAvailable?.includes('1'),
    })),
  }
}

/** The source of an outsourcing application that is made for a request. */
export const outsourceSource = (request: RequestRecord) => ({
  source: 'tova_servicerequest_bd',
  sourceId: request.srId,
  sourceType: request.srTypeId,
  sourceTitle: request.srName,
  sourceDescribe: request.description,
  assetId: request.srAssetId,
  locationId: request.srLocationId,
})
