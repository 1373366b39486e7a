/*
 * Prepares the creation form for turning a service request into a work order. readConversion makes
 * the entry from the page's query, reading the request and a proposed type where it can;
 * conversionProfile then adapts the order profile to it. Its overrides find the request under
 * entry.conversion and must cope with its absence, since an entry can also be plain.
 */
import { told } from '@/core/http'
import { inLanguage } from '@/core/labels'
import { packToast } from '@/core/toast'
import { allowedTypes, conversionEntry, conversionSwitches, fitToType, typeByRules } from '@/domain/creation/conversion'
import { plainEntry, recordIn } from '@/domain/creation/entry'
import { setReferences } from '@/domain/creation/fields'
import { cameWithRequest, offersFaults } from '@/domain/creation/form'
import { hasId } from '@/domain/ids'
import type { RequestRecord } from '@/domain/requests/request-record'
import { textOf } from '@/domain/texts'
import type { Query } from '@/runtime/pages'
import { createService } from '@/services/creation/create-service'
import { srDetailService } from '@/services/requests/sr-detail'
import { orderProfile } from './order-profile'
import type { CreationProfile } from './profile'

/** Without the rules' answer the user chooses the type. */
const proposedType = async (request: RequestRecord) => {
  const { srSiteId, srTypeId, srPriorityId, srLocationId, srAssetId, srAssetCategoryId, customerId } = request
  // A failure is caught here, so a missing proposal does not keep the form from opening.
  const rules = await createService
    .getDefaultWorkResPeople({
      siteId: srSiteId,
      srTypeId,
      srPriorityId,
      locationId: srLocationId,
      assetId: srAssetId,
      ...(hasId(srAssetCategoryId) && { assetCategoryId: srAssetCategoryId }),
      customerId,
    })
    .catch(told)
  return typeByRules(rules?.data ?? [])
}

const entryWithRequest = async (data: Record<string, unknown>) => {
  const srId = textOf(data.sourceId)
  if (!srId) return conversionEntry(data)
  const request = (await srDetailService.getSrDetail(srId)).data?.[0]
  // Only an answer without a record ends in the empty form; a failed call rejects to the caller.
  if (!request) {
    packToast({ title: inLanguage('服务申请不存在或已被删除', 'The request does not exist or has been deleted') })
    return plainEntry()
  }
  const entry = conversionEntry(data, request)
  // Must be set before the entry is handed on: loadForm passes this type to setSite, after the
  // carried values have been laid.
  entry.params.typeId = await proposedType(request)
  return entry
}

/** Throws at once when the query is broken. */
export const readConversion = (query: Query) => {
  const data = recordIn(query.sourceData)
  return data ? entryWithRequest(data) : plainEntry()
}

/** The form that makes a work order of a request. */
export const conversionProfile: CreationProfile = {
  ...orderProfile,
  takesCustomerContact: false,
  objectOutlastsType: true,
  typeOverridesCarried: true,
  faultsNeedAsset: true,
  switchesOf: conversionSwitches,
  afterType: fitToType,
  // While this holds, getWarranty keeps the warranty when the asset changes, and does not ask for
  // the asset's terms once one is set.
  typeBringsWarranty: ({ switches }) => switches.warrentySource === 'MAUNAL',
  fieldsNeedNoClass: ({ entry }) => hasId(entry.conversion?.request?.professionalClassId),
  afterTypeLoads: (form) => setReferences(form, form.entry.extFieldList),
  afterLoad: undefined,

  /** The site is the request's. */
  sites: async () => [],

  async types({ params: { siteId }, entry }) {
    const srTypeId = entry.conversion?.request?.srTypeId
    const [types, requestTypes] = await Promise.all([
      createService.getWoType(siteId, '', false),
      srTypeId ? createService.getSrTypeDetail(srTypeId) : undefined,
    ])
    // Stays undefined when the request has no type or the answer does not list it.
    const requestType = requestTypes?.data?.find(({ id }) => id === srTypeId)
    return allowedTypes(types.data ?? [], requestType, siteId).map((type) => ({ ...type, descDefaultText: '' }))
  },

  /** The description is the request's, whatever the template proposes. */
  fields: async (form) =>
    (await orderProfile.fields(form)).map((field) =>
      field.fieldLogo === 'description' ? { ...field, value: form.params.description } : field,
    ),

  // Without a request id there is no source, and loadLists leaves the attachments empty.
  fileSource({ entry }) {
    const pkId = entry.conversion?.request?.srId
    return pkId ? { formMark: 'tova_servicerequest', pkId } : undefined
  },

  // The override has to follow the spread, or the order profile's class would stay in the query.
  ruleQuery: (form) => ({ ...orderProfile.ruleQuery(form), mgmtClassId: undefined }),

  // Where faults are offered, a line of the user's own is always editable. One that came with the
  // request for asset A is locked once the form's asset is B.
  editsFault: (form, line) => offersFaults(form) && (!cameWithRequest(line) || line.assetId === form.params.assetId),

  // On false, getDefaultWorkResPeople drops the rules' answer and the assignment stays as it is.
  changeWorkCenter: ({ entry }) => entry.conversion?.changeWorkCenter ?? true,

  slaRules: async ({ params }) =>
    (await createService.getSlaRuleInfo({ woTypeId: params.typeId, woPriorityId: params.priorityId })).data ?? [],
}
