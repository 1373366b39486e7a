import { t } from '@/core/labels'
import { session } from '@/core/session'
import { withDescription } from '@/domain/configured-fields'
import { proposedAssignment } from '@/domain/creation/assignment'
import { abnormalItems } from '@/domain/creation/entry'
import { fieldsAtCreation } from '@/domain/creation/fields'
import type { CreationForm } from '@/domain/creation/form'
import { storedIssue, storedReturn } from '@/domain/creation/lines'
import { storedShutdown } from '@/domain/creation/shutdown'
import { switchesOf } from '@/domain/creation/switches'
import { getWoCheckTree } from '@/services/checks/checks'
import { createService } from '@/services/creation/create-service'
import { taskDetailService } from '@/services/tasks/task-detail'
import type { CreationProfile } from './profile'

const loadShutdown = async (form: CreationForm) => {
  const start = (await createService.getShutdownRecord(form.entry.woId, form.entry.woopId)).data?.[0]?.startTime
  if (start) form.shutdown = storedShutdown(true, start)
}

/** Costs and tools stay with the server, which adds those that are sent. */
export const loadMaterials = async (form: CreationForm) => {
  const { woId, woopId } = form.entry
  const [issues, returns] = await Promise.all([
    createService.getMaterialsDemandRecord(woId, woopId || null),
    createService.getMaterialsReturnRecord(woId, woopId || null),
  ])
  form.materialsDemand = (issues.data ?? []).map(storedIssue)
  form.materialsReturn = (returns.data?.data ?? []).map(storedReturn)
}

const loadAbnormalChecks = async (form: CreationForm) => {
  form.abnormalCheckList = abnormalItems((await getWoCheckTree(form.entry.sourceId)).data ?? [])
}

/** The form for a work order. */
export const orderProfile: CreationProfile = {
  permType: 'WO',
  objectKeptFrom: ['tova_assets'],
  takesCustomerContact: true,
  createsOrder: true,
  switchesOf,

  /** Orders are made where the user works. */
  async sites() {
    const { data } = await createService.getSite({ permType: 'WO' })
    return (data ?? []).filter(({ id }) => session.user()?.workcenters.some(({ sitp_id }) => sitp_id === id))
  },

  types: async ({ params, entry }) => (await createService.getWoType(params.siteId, entry.basicType)).data ?? [],

  classes: async () => (await createService.getMgmtByUser()).data ?? [],

  async fields({ params }) {
    const query = { woTypeId: params.typeId, mgmtClassId: params.managementClassId || null }
    const rows = (await taskDetailService.getExtendedFields(query)).data?.fieldRowDTOList ?? []
    return fieldsAtCreation(withDescription(rows, t('LBL_DESCRIPTION')), params.description)
  },

  fileSource({ entry }) {
    const pkId = entry.woId || (entry.carries && entry.sources[0]?.sourceReference)
    return pkId ? { formMark: 'tova_workorders', pkId } : undefined
  },

  ruleQuery: ({ params }) => ({
    woTypeId: params.typeId || null,
    locationId: params.locationId || null,
    assetId: params.assetId || null,
    siteId: params.siteId || null,
    assetCategoryId: '',
    woPriorityId: params.priorityId || null,
    mgmtClassId: params.managementClassId || null,
    customerId: params.customerId || null,
    actTypeId: params.actId || null,
  }),

  applyRules(form, rows) {
    form.assignment = proposedAssignment(form.assignment, rows, form.switches.workCenterControl)
  },

  changeWorkCenter: () => true,

  async slaRules({ params }) {
    const query = { woTypeId: params.typeId, woPriorityId: params.priorityId, assetId: params.assetId || null }
    return (await createService.getSlaRuleInfo(query)).data ?? []
  },

  async afterLoad(form) {
    const { woId, woopId, onlyRecorded, sourceType } = form.entry
    await Promise.all([
      woId && woopId && loadShutdown(form),
      woId && onlyRecorded && loadMaterials(form),
      sourceType === 'CHECK-LIST' && loadAbnormalChecks(form),
    ])
  },
}
