import { zonedNow } from '@/core/times'
import { assignmentOf, type CentreAndPerson, type StandardActivity } from '@/domain/creation/assignment'
import * as choices from '@/domain/creation/choices'
import { needsClass, type CreationForm, type Named, type Priority } from '@/domain/creation/form'
import { objectOf, objectOfAsset } from '@/domain/creation/object'
import { shows, type FormType } from '@/domain/creation/switches'
import { givenTexts } from '@/domain/creation/texts'
import { createService } from '@/services/creation/create-service'
import { getAssetDetailOne } from '@/services/objects/assets'
import type { Lookups } from './lookups'
import type { CreationProfile } from './profile'

/** The answers that belong to a type. */
const ofType = ['asset', 'priorities', 'fields', 'rules', 'warranty', 'activities']

/**
 * A choice with all that follows from it: the form changes at once, and the step resolves when the server has said
 * what it has to say about it. Taps and the loader go the same steps.
 */
export const createChoiceSteps = (
  form: CreationForm,
  profile: CreationProfile,
  lookups: Lookups,
  onNoType: () => void,
) => {
  const { params } = form
  const { ask, forget, getDefaultWorkResPeople, getExtContractFeildFilter } = lookups

  const aboutObject = (asksWarranty = true) =>
    Promise.all([lookups.getActListApi(), lookups.getMalTheme(), asksWarranty && lookups.getWarranty()])

  /** An asset that came with the form may be known by its id alone. */
  const refreshAsset = async () => {
    const { assetId } = params
    const { requiredAsset, requiredLocation } = form.switches
    // Under a type that hides it, it still says where the place is.
    const isWanted =
      shows(requiredAsset) || (shows(requiredLocation) && (profile.alwaysReadsAsset || !params.locationId))
    if (!assetId || !isWanted || (form.entry.copyObjects && !profile.alwaysReadsAsset)) return
    await ask(
      'asset',
      () => getAssetDetailOne({ id: assetId }),
      ({ data }) => {
        if (data && params.assetId === assetId) choices.takeObject(form, objectOfAsset(data, params))
      },
    )
  }

  const getPriorityList = (type: FormType) =>
    ask(
      'priorities',
      () => createService.getPriority(profile.permType, type.id),
      ({ data }) => {
        form.priorityList = data ?? []
        const usual = form.entry.woId ? undefined : type.priorityId
        choices.takePriority(
          form,
          choices.priorityAmong(form.priorityList, form.ownPriorityId, usual, params.priorityId),
        )
      },
    )

  const selectType = async (type: FormType) => {
    forget(...ofType)
    choices.takeType(form, type, profile.switchesOf(type), zonedNow())
    profile.afterType?.(form)
    if (!params.customerId) forget('customer')
    const { assignment } = form
    // With a class the fields wait for it.
    const hasFields =
      !shows(form.switches.professionalConfig) || !!params.managementClassId || profile.fieldsNeedNoClass?.(form)
    // Those of the last type would be sent unseen.
    if (!hasFields && !needsClass(form)) form.extendedFields = []
    const [stillChosen] = await Promise.all([
      getPriorityList(type),
      refreshAsset().then(() => aboutObject(!profile.typeBringsWarranty?.(form))),
      hasFields && lookups.getFields(),
      getExtContractFeildFilter(),
    ])
    if (!stillChosen) return
    profile.afterTypeLoads?.(form)
    await getDefaultWorkResPeople(assignment)
  }

  /** Loads the types of the site, and chooses the wanted one, or the only one. */
  const getTypes = async (wanted?: string) => {
    const only = form.entry.defaultWoTypes
    const isNewest = await ask(
      'types',
      () => profile.types(form),
      (rows) => {
        form.typeList = rows.filter(
          ({ id }, at) =>
            rows.findIndex((row) => row.id === id) === at && (!only.length || only.some((one) => one.id === id)),
        )
      },
    )
    if (!isNewest) return
    if (!form.typeList.length && only.length) return onNoType()
    const type = form.typeList.length === 1 ? form.typeList[0] : form.typeList.find(({ id }) => id === wanted)
    if (type) await selectType(type)
  }

  const setSite = async (site: Named, wantedType?: string) => {
    const isOther = site.id !== params.siteId
    if (isOther) choices.takeSite(form, site, profile.objectKeptFrom.includes(form.entry.fromFormId))
    params.siteName = site.name
    const { siteLocation } = profile
    if (isOther && siteLocation && !params.locationId && !params.assetId) {
      const take = (place?: object) => place && choices.takeObject(form, objectOf(place))
      if (!(await ask('siteLocation', () => siteLocation(form), take))) return
    }
    await getTypes(wantedType)
    if (params.siteId === site.id && !params.typeId) await getDefaultWorkResPeople()
  }

  const setCustomer = (customer: { id?: unknown; name?: unknown }) => {
    Object.assign(
      params,
      givenTexts(['customerId', 'customerName'], { customerId: customer.id ?? '', customerName: customer.name ?? '' }),
    )
    return Promise.all([getDefaultWorkResPeople(), lookups.getCustomerInfo()])
  }

  /** The owner of the last scanned object. Another customer is the user's own. */
  let foundOwner = ''

  const withoutType = (drop: () => void) => {
    const { warranty, warrantyText } = params
    drop()
    if (profile.warrantyOutlastsType || warranty === form.ownWarranty) Object.assign(params, { warranty, warrantyText })
    profile.afterTypeDropped?.(form)
  }

  return {
    setSite,
    selectType,
    setCustomer,

    async clearSite() {
      forget('siteLocation', 'types', 'faultSets', ...ofType)
      withoutType(() => choices.dropSite(form))
    },

    async clearType() {
      forget('faultSets', ...ofType)
      withoutType(() => choices.dropType(form, profile.objectOutlastsType))
    },

    selectProfessional(chosen: Named) {
      choices.takeClass(form, chosen)
      profile.afterClass?.(form)
      return Promise.all([getDefaultWorkResPeople(), lookups.getFields(), getExtContractFeildFilter()])
    },

    clearProfessional() {
      forget('fields', 'rules')
      choices.dropClass(form)
      return aboutObject()
    },

    setPriority(priority: Priority) {
      choices.takePriority(form, priority)
      form.ownPriorityId = priority.id
      return getDefaultWorkResPeople()
    },

    setLocationAndAsset(selection: object) {
      const picked = objectOf(selection)
      const { locationId, locationName } = profile.placeOutlastsAsset && !picked.locationId ? params : picked
      choices.takeObject(form, { ...picked, locationId, locationName })
      choices.dropAddedFaults(form)
      return Promise.all([getDefaultWorkResPeople(), aboutObject()])
    },

    /** A scanned object brings its site, and its owner where the user has chosen no customer. */
    scanHandle(selection: { siteId?: unknown; customerId?: unknown; customerName?: unknown }) {
      if (selection.siteId) Object.assign(params, givenTexts(['siteId', 'siteName'], selection))
      choices.takeObject(form, objectOf(selection))
      choices.dropAddedFaults(form)
      const { customerId: id, customerName: name } = givenTexts(['customerId', 'customerName'], selection)
      const takesOwner = id && shows(form.switches.customerConfig) && ['', foundOwner].includes(params.customerId)
      if (takesOwner) foundOwner = id
      return Promise.all([
        takesOwner ? setCustomer({ id, name }) : getDefaultWorkResPeople(),
        getExtContractFeildFilter(),
        aboutObject(),
      ])
    },

    /** The rules only fill in for an activity that names nobody. */
    setStandAct(activity: StandardActivity) {
      const { assignment } = form
      choices.takeActivity(form, activity, profile.changeWorkCenter(form), zonedNow())
      return getDefaultWorkResPeople(form.assignment.workcenterId ? assignment : form.assignment)
    },

    /** With nobody, the assignment is cleared. */
    async setWorkCenterPeople(chosen: CentreAndPerson = {}) {
      form.assignment = assignmentOf(chosen)
    },
  }
}

export type ChoiceSteps = ReturnType<typeof createChoiceSteps>
