/*
 * Gives the shared creation session what is particular to a work order: where sites, types,
 * classes, fields and SLA rules are read, and how rule rows change the assignment. Most methods
 * only return rows, which their caller puts into the form. Stored work goes another way: the load
 * helpers write shutdown, material, cost, tool and abnormal check lines straight into the form.
 * `afterLoad` picks the helpers that the entry needs and runs them side by side, which works
 * because each of those writes fields of its own.
 */
import { t } from '@/core/labels'
import { session } from '@/core/session'
import { withDescription } from '@/domain/configured-fields'
import { proposedAssignment } from '@/domain/creation/assignment'
import { abnormalItems } from '@/domain/creation/entry'
import { fieldsAtCreation } from '@/domain/creation/fields'
import { isStoredDraft, type CreationForm } from '@/domain/creation/form'
import { isStored, storedIssue, storedReturn } from '@/domain/creation/lines'
import { storedShutdown } from '@/domain/creation/shutdown'
import { switchesOf } from '@/domain/creation/switches'
import type { WoCost } from '@/domain/on-site/costs'
import { getWoCheckTree } from '@/services/checks/checks'
import { createService } from '@/services/creation/create-service'
import { getWoCostList } from '@/services/on-site/costs'
import { getToolList } from '@/services/on-site/tools'
import { taskDetailService } from '@/services/tasks/task-detail'
import type { CreationProfile } from './profile'

const loadShutdown = async (form: CreationForm) => {
  const [record] = (await createService.getShutdownRecord(form.entry.woId, form.entry.woopId)).data ?? []
  // Without a record or a start time, entry and form keep the shutdown they had.
  if (!record?.startTime) return
  form.entry.shutdown = storedShutdown(true, record.startTime, record.endTime)
  // The form gets a shallow copy, so that setting one of its shutdown fields leaves the entry's
  // loaded record unchanged.
  form.shutdown = { ...form.entry.shutdown }
}

const isNew = (line: WoCost) => !isStored(line)

/** Stored costs are corrected on a page of their own. */
export const loadCosts = async (form: CreationForm) => {
  const { woId, woopId } = form.entry
  const { data } = await getWoCostList({ woId, woopId })
  // Stored lines come anew from the server and only unstored ones survive from the form, so no
  // stored cost appears twice. With A and B on the server, and A and an unsaved C in the form, the
  // list becomes A, B, C.
  form.WoCostList = [...(data ?? []), ...form.WoCostList.filter(isNew)]
}

/** The lines of stored finished work. They take the place of those that the server has just `taken`. */
export const loadLines = async (form: CreationForm, taken: ReadonlySet<unknown> = new Set()) => {
  const { woId, woopId } = form.entry
  // The form is touched only after all four reads have answered. If one rejects, none of the lists
  // is replaced.
  const [issues, returns, costs, tools] = await Promise.all([
    createService.getMaterialsDemandRecord(woId, woopId || null),
    createService.getMaterialsReturnRecord(woId, woopId || null),
    getWoCostList({ woId, woopId }),
    getToolList({ woId, woopId }),
  ])
  // Membership goes by identity: `taken` must hold the very line objects read from the form's
  // lists, as copies would not match and would stay beside their stored twins. With the empty
  // default all lines of the form are kept.
  const isLater = (line: unknown) => !taken.has(line)
  form.materialsDemand = [...(issues.data ?? []).map(storedIssue), ...form.materialsDemand.filter(isLater)]
  form.materialsReturn = [...(returns.data?.data ?? []).map(storedReturn), ...form.materialsReturn.filter(isLater)]
  form.WoCostList = [...(costs.data ?? []), ...form.WoCostList.filter(isLater)]
  // The server still returns tools that were removed in the form only. With 7 and 8 stored and 8
  // in `removedTools`, only 7 comes back into the list.
  const kept = (tools.data?.woToolEntryDTOList ?? []).filter(({ id }) => !form.removedTools.includes(id))
  form.woToolEntryDTOList = [...kept, ...form.woToolEntryDTOList.filter(isLater)]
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
    // A site stays only if one of the user's work centres names it. With nobody signed in the test
    // is undefined, and the list is empty.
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
    // A stored order's own id comes first. Otherwise the first source's reference is used, but
    // only when the entry carries; with neither, the panels start without files.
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
    // A condition that doesn't hold leaves a plain value in the list, which `Promise.all` takes as
    // already resolved. One rejected helper rejects the whole step.
    await Promise.all([
      woId && woopId && loadShutdown(form),
      // A draft of finished work may have been given another plan since.
      (isStoredDraft(form) || (woId && onlyRecorded)) && loadLines(form),
      sourceType === 'CHECK-LIST' && loadAbnormalChecks(form),
    ])
  },
}
