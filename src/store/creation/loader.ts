import { commonApi } from '@/core/base-data'
import { told } from '@/core/http'
import { zonedNow } from '@/core/times'
import { storedAssignment } from '@/domain/creation/assignment'
import { layCarried, proposeCountry, takePriority } from '@/domain/creation/choices'
import type { CreationForm } from '@/domain/creation/form'
import { postFileLogFetch } from '@/services/capture/attachment-service'
import { regionSource } from '@/services/customers/regions'
import { taskDetailService } from '@/services/tasks/task-detail'
import type { Lookups } from './lookups'
import type { CreationProfile } from './profile'
import type { ChoiceSteps } from './steps'

const loadLists = async (form: CreationForm, profile: CreationProfile) => {
  const source = profile.fileSource(form)
  const [siteList, professionalList, warrantyList, countryList, extContractFields, files] = await Promise.all([
    profile.sites(),
    profile.classes(),
    // The form can do without these two.
    commonApi.getDownListDefault('tova_workorders', '', 'tova_warranty').catch((failure) => told(failure) ?? []),
    regionSource.countries().catch((failure) => told(failure) ?? []),
    profile.createsOrder ? taskDetailService.getExtContractFeild() : [],
    source && postFileLogFetch(source.formMark, source.pkId),
  ])
  Object.assign(form, {
    siteList,
    professionalList,
    warrantyList,
    countryList,
    extContractFields,
    attachList: files?.data ?? [],
  })
}

/** The site that the entry names, or the only one. A stored order stays on its own, whoever edits it. */
const siteOf = ({ siteList, entry }: CreationForm) => {
  const { siteId: id, siteName: name = '' } = entry.params
  const listed = siteList.find((site) => site.id === id)
  if (listed) return listed
  if (id && entry.carries) return { id, name }
  return siteList.length === 1 ? siteList[0] : undefined
}

/**
 * The one order of every way in: the lists; site, type, priority and customer, as if the user had chosen them, each
 * with its defaults; and last what the entry carries, which wins over them all.
 */
export const loadForm = async (form: CreationForm, profile: CreationProfile, steps: ChoiceSteps, lookups: Lookups) => {
  const { entry, params } = form
  await loadLists(form, profile)
  form.pkId = entry.woId

  const lay = async () => {
    if (params.customerId) await lookups.getCustomerInfo()
    layCarried(form, zonedNow())
  }

  const site = siteOf(form)
  if (entry.carries) Object.assign(params, entry.params, { siteId: site?.id ?? '', typeId: '', typeName: '' })
  // What is proposed for one site means nothing at another.
  const wantedType = entry.carries || site?.id === entry.params.siteId ? entry.params.typeId : undefined
  if (entry.carries && profile.typeOverridesCarried) await lay()
  if (site) await steps.setSite(site, wantedType)

  if (entry.carries) {
    if (!profile.typeOverridesCarried) await lay()
  } else if (params.typeId && params.typeId === wantedType) {
    const priority = form.priorityList.find(({ id }) => id === entry.params.priorityId)
    if (priority) {
      takePriority(form, priority)
      await lookups.getDefaultWorkResPeople()
    }
    form.assignment = storedAssignment(entry.assignment, form.assignment)
  }
  proposeCountry(form)
  await profile.afterLoad?.(form)
}
