import { faultTypes, type FaultLine } from '../faults/fault-line'
import { hasId } from '../ids'
import type { Json } from '../json'
import type { Check } from '../ordered-checks'
import type { AcceptLine, RequestRecord } from '../requests/request-record'
import { textOf } from '../texts'
import type { RuleRow } from './assignment'
import { formChecks } from './checks'
import { takeObject } from './choices'
import { plainEntry, sourceEntry, type Entry } from './entry'
import { referenceValues } from './fields'
import type { CreationForm } from './form'
import { objectMembers, objectOf } from './object'
import { noShutdown } from './shutdown'
import { shows, switchesOf, type FormType } from './switches'

/** How a request fills the form that makes a work order of it, and what a type does to that form. */

/** What is converted. It stays as it was read, whatever the user changes on the form. */
export interface Conversion {
  /** Empty where the host has named another kind of source: the order is then saved by itself. */
  srId: string
  request?: RequestRecord
  /** The host's links name none. */
  line?: AcceptLine
  changeWorkCenter: boolean
}

const requestParams = (request: RequestRecord, line?: AcceptLine) => ({
  siteId: request.srSiteId,
  siteName: request.srSiteName,
  name: request.srName,
  description: request.description,
  downtimeStart: request.shutdownTime,
  needShut: request.needShut,
  locationId: request.srLocationId,
  locationName: request.srLocationMainDisplay || request.srLocationAuxDisplay,
  locationMainDisplay: request.srLocationMainDisplay,
  locationAuxDisplay: request.srLocationAuxDisplay,
  assetId: request.srAssetId,
  assetName: request.srAssetName,
  assetNumber: request.srAssetNumber,
  assetNameplate: request.srAssetNameplate,
  assetTitle: request.srAssetTitle,
  assetDisplayName: request.srAssetDisplayName,
  assetDisplayNumber: request.srAssetDisplayNumber,
  assetShortName: request.srAssetShortName,
  treeAssetDisplay: request.treeAssetDisplay,
  icon: request.icon,
  priorityId: request.srPriorityId,
  priorityName: request.srPriorityName,
  priorityDesc: request.srPriorityDescription,
  contacts: request.contacts,
  contactMobile: request.contactMobile,
  contactOther: request.contactOther,
  userOrgId: request.customerId,
  userOrgName: request.customerName,
  ...(line && { managementClassId: line.professionalClassId, managementClassName: line.professionalClassName }),
})

const requestAddress = ({ mapLocation: place, customerAddId }: RequestRecord) =>
  place?.mapLng && place.mapLat
    ? {
        countryName: place.country,
        provinceName: place.province,
        cityName: place.city,
        address: place.addressName,
        addressDesc: place.addressDesc,
        latitude: place.mapLat,
        longitude: place.mapLng,
        customerAddId,
      }
    : {}

/** A request tells part and symptom; cause and remedy are for the order to find. */
const requestFault = (line: FaultLine, assetId = ''): FaultLine => {
  const { failuresetRelationId, bomLineId, bomLineName, partId, partName, partManual, riskId, riskName } = line
  return {
    ...{ assetId, failuresetRelationId, bomLineId, bomLineName, partId, partName, partManual, riskId, riskName },
    riskManual: line.riskManual,
    description: line.description,
    ...{ causeId: null, causeName: '', causeManual: '', remedyId: null, remedyName: '', remedyManual: '' },
    ...Object.fromEntries(faultTypes.map((type) => [`${type}ManualShow`, false])),
    failureSourceCode: 'SR',
  }
}

/** The entry of a conversion: what the host has filled in, and over it what the request says. */
export const conversionEntry = (data: Json, request?: RequestRecord): Entry => {
  const position = textOf(data.srAcceptListIndex)
  const line = position ? request?.srAcceptList?.[Number(position)] : undefined
  const fromHost = data.sourcePage === 'kav' ? (data.createWoParam as Json | undefined) : undefined
  const { params, assignment, plan, shutdown, addressDetail, extFieldList, faults } = sourceEntry({
    createWoParam: { ...fromHost, ...(request && requestParams(request, line)) },
    addressDetail: request && requestAddress(request),
    sourceMalfunction: request && data.sourceMalfunction,
  })
  return {
    ...plainEntry(),
    ...{ carries: true, params, assignment, plan, shutdown, addressDetail, extFieldList },
    faults: faults.map((fault) => requestFault(fault, params.assetId)),
    conversion: {
      srId: data.sourceType === 'SR' ? textOf(data.sourceId) : '',
      request,
      line,
      changeWorkCenter: String(data.changeWorkCenter) !== 'false',
    },
  }
}

/** The type of order on which the request's assignment rules agree. */
export const typeByRules = (rows: readonly RuleRow[]) => {
  const named = new Set(rows.map(({ srWoTypeId }) => srWoTypeId).filter(hasId))
  return named.size === 1 ? [...named][0] : undefined
}

/** A type of request, with the types of order that it may become on each site. */
export interface ConvertibleType {
  id: string
  srSite?: { siteId: string; woType?: { id: string }[] | null }[] | null
}

/** Where the request's type names none for the site, all are allowed. */
export const allowedTypes = (types: readonly FormType[], requestType: ConvertibleType | undefined, siteId: string) => {
  const allowed = requestType?.srSite?.flatMap((site) => (site.siteId === siteId && site.woType) || []) ?? []
  return types.filter(({ id }) => !allowed.length || allowed.some((one) => one.id === id))
}

/** The request has told when it failed and what; returns follow the type's item control. */
export const conversionSwitches = (type: FormType) => ({
  ...switchesOf(type),
  isFailureType: false,
  takesTypedCode: false,
  itemReturn: type.itemCtl ?? '',
})

/** What the chosen type hides of the request's values is not sent unseen. */
export const fitToType = (form: CreationForm) => {
  const { params, switches } = form
  if (!shows(switches.professionalConfig)) params.managementClassId = ''
  if (!shows(switches.shutdownTimeCtl)) form.shutdown = noShutdown()
  if (!shows(switches.requiredAsset) && shows(switches.requiredLocation)) {
    const place = objectMembers.filter((member) => /location/i.test(member)).map((member) => [member, params[member]])
    takeObject(form, objectOf(Object.fromEntries(place) as object))
  }
  if (switches.warrentySource === 'MAUNAL') {
    params.warranty = form.entry.conversion?.request?.warranty ?? ''
    params.warrantyText = form.warrantyList.find(({ value }) => value === params.warranty)?.name ?? ''
  }
}

const emptyReference = (form: CreationForm) =>
  referenceValues(form).find(({ id }, at) => form.extContractFields[at]!.fieldsRequired && !id)

/** Those of an order, less failure time and returns, and with the references that the host requires. */
export const conversionChecks = (label: (key: string) => string) => {
  const { failureTime: _, returns: __, ...checks } = formChecks(label)
  const reference: Check<CreationForm> = {
    missing: emptyReference,
    title: (form) => `请填写${emptyReference(form)!.fieldName ?? ''}`,
    field: (form) => {
      const { fieldKey } = emptyReference(form)!
      return `extendedFields${form.extendedFields.findIndex(({ contractExt }) => contractExt?.fieldKey === fieldKey)}`
    },
  }
  return Object.values<Check<CreationForm>>(checks).flatMap((check) =>
    check === checks.configuredField ? [check, reference] : [check],
  )
}
