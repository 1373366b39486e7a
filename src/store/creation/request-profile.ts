/*
 * Gives the shared creation session what is particular to a service request. Rows from the server
 * are filtered, sorted or renamed here before they are returned, while the changes that follow
 * from a type, a class or a rule are left to the functions of `request-choices`. The default
 * reporter enters twice: when a type is taken, and at the end of the load, when the request is
 * completed. `objectKeptFrom` serves both the profile and the fixed choices, so the two go by the
 * same list of host forms.
 */
import { commonApi, rowsOf } from '@/core/base-data'
import { t } from '@/core/labels'
import { session } from '@/core/session'
import { withDescription } from '@/domain/configured-fields'
import { fieldsAtCreation } from '@/domain/creation/fields'
import type { Named } from '@/domain/creation/form'
import {
  applyRequestRules,
  completeRequest,
  dropRequestType,
  fixedRequestChoices,
  openClassLines,
  requestSwitches,
  reworkWarranty,
  takeRequestType,
  type Reporter,
} from '@/domain/creation/request-choices'
import { createService } from '@/services/creation/create-service'
import { srDetailService } from '@/services/requests/sr-detail'
import { currentCreator } from './created'
import type { CreationProfile } from './profile'

const reworkForm = 'tova_rework_parts'
const objectKeptFrom = [reworkForm, 'tova_assets']

/**
 * A plain string passes through, and a map of languages yields its `zh_CN` entry. A map without
 * that entry gives an empty text, not another language.
 */
const chinese = (words?: Record<string, string> | string | null) =>
  (typeof words === 'string' ? words : words?.zh_CN) ?? ''

/** The user, where the company has him report what he enters. People from outside have no department. */
const defaultReporter = (): Reporter | undefined => {
  const user = session.user()
  // Undefined stands for no proposal, also when nobody is signed in.
  if (!user?.srcreater_default) return undefined
  return {
    id: user.id,
    name: chinese(user.name),
    phone: user.phone ?? '',
    orgId: (!user.external && currentCreator().orgId) || '',
    orgName: chinese(user.main_department_name),
  }
}

/** The form for a service request. */
export const requestProfile: CreationProfile = {
  permType: 'SR',
  objectKeptFrom,
  takesCustomerContact: true,
  createsOrder: false,
  switchesOf: requestSwitches,
  applyRules: applyRequestRules,
  changeWorkCenter: () => true,
  reworkWarranty,
  // The reporter is worked out at each choice of a type, so it follows the user signed in at that
  // moment and not the one at import.
  afterType: (form) => takeRequestType(form, defaultReporter()),
  afterClass: openClassLines,
  afterTypeDropped: dropRequestType,
  warrantyOutlastsType: true,
  placeOutlastsAsset: true,
  alwaysReadsAsset: true,
  fixedChoices: (form) => fixedRequestChoices(form, objectKeptFrom),

  async sites() {
    const { data } = await createService.getSite({ permType: 'SR' })
    // An external user gets only the sites with `enableExternal`; for others the list is
    // unfiltered.
    return (data ?? []).filter(({ enableExternal }) => enableExternal || !session.user()?.external)
  },

  /** The site's only top location. */
  async siteLocation({ params: { siteId } }) {
    const { data } = await createService.getLocationListApi({ siteId, parentId: null, permType: 'SR' })
    // With no top location or with several there is nothing to propose, and the caller leaves the
    // place as it is.
    if (data?.length !== 1) return undefined
    // The row's general keys are renamed to the location keys that the form's objects use;
    // whatever else it holds is passed on unchanged.
    const { id, name, number, nameplate, ...shown } = data[0]!
    return { ...shown, locationId: id, locationName: name, locationNumber: number, locationNameplate: nameplate }
  },

  async types({ params, entry }) {
    const { data } = await createService.getSrType(params.siteId)
    // Coming from the rework form, only types with `rework_required` are offered; from elsewhere
    // all are.
    return (data ?? []).filter(({ rework_required }) => rework_required || entry.fromFormId !== reworkForm)
  },

  async classes() {
    const { data } = await commonApi.getCommonDataList<Named & { tova_rate?: unknown }>({
      formId: 'tova_management_classes',
      needRes: 'id,name,tova_rate',
      orderby: 'tova_rate DESC',
      page: -2,
    })
    // Sorts by number, highest rate first, so that '10' stands before '9' even if the rates arrive
    // as text. A missing or unreadable rate counts as 0, and equal rates keep the server's order.
    return rowsOf(data).sort((one, other) => (Number(other.tova_rate) || 0) - (Number(one.tova_rate) || 0))
  },

  /** Those of the first class. Whether they show and are required comes ready from the server. */
  async fields({ params, entry }) {
    // The id may be a list joined by commas: 'a,b' asks for the fields of 'a' alone.
    const [classId] = params.managementClassId.split(',')
    const rows =
      (await srDetailService.getInterfaceTempByTypeAndDistrType(params.typeId, classId)).data?.fieldRowDTOList ?? []
    const described = withDescription(rows, t('LBL_DESCRIPTION'))
    // Fields and rows are paired by position, so the two calls before must keep the rows' order. A
    // field beyond the last row keeps its own settings. Any visibility other than 'Visible'
    // becomes 'Hide', and any other requirement than 'Required' becomes 'Optional'.
    return fieldsAtCreation(described, entry.params.description ?? '').map((field, at) => ({
      ...field,
      ...(rows[at] && {
        fieldVisible: rows[at].fieldVisible === 'Visible' ? 'Visible' : 'Hide',
        fieldRequired: rows[at].fieldRequired === 'Required' ? 'Required' : 'Optional',
      }),
    }))
  },

  fileSource: ({ entry }) => (entry.sourceId ? { formMark: 'tova_servicerequest', pkId: entry.sourceId } : undefined),

  ruleQuery: ({ params }) => ({
    siteId: params.siteId,
    srTypeId: params.typeId,
    locationId: params.locationId,
    assetId: params.assetId,
    assetCategoryId: params.assetCategoryId,
    srPriorityId: params.priorityId,
    mgmtClassId: params.managementClassId,
    customerId: params.customerId || null,
  }),

  async afterLoad(form) {
    const values = (field: string) => commonApi.getDownListDefault('tova_servicerequest', '', field)
    // `Promise.all` keeps the order of its calls, so the maintenance times stand before the
    // appointment values whichever answers first.
    form.maintenanceTimeList = (await Promise.all([values('tova_maintenance_time'), values('tova_appointment')])).flat()
    // Runs only once the list is set; a failed read above leaves the request uncompleted and fails
    // the load.
    completeRequest(form, defaultReporter())
  },
}
