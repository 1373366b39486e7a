/*
 * Turns the follow-ups that are booked on a check group into requests or work orders, and lists
 * the rules that can ask for them. `createFollowUps` takes the entries without a `docId`, lets
 * `create` make the record, notes where it came from and writes id and number back into the entry.
 * That entry is what keeps a second call from creating the same record again.
 */
import { byId } from '../../data'
import type { TaskCheckGroup } from '../../data/checks/checks'
import type { FollowUpRule } from '../../data/checks/standards'
import { inLanguage, text } from '../../data/texts'
import { clock, nextId } from '../../data/values'
import { get, post, type Call } from '../../operation'
import { nextNumber } from '../numbering'
import { storeRequest } from '../requests/books'
import { area, groupOf, typeNameOf } from './rows'

const create = (call: Call<object>, group: TaskCheckGroup, rule: FollowUpRule, itemId: string) => {
  const { data, user, world } = call
  const source = byId(data.tasks, group.taskId)
  const order = byId(data.workOrders, source.woId)
  const item = byId(data.checkItems, itemId)
  const { name: check } = byId(data.standardItems, item.standardItemId)
  const name = text(`${order.name}：${check.zh_CN}`, `${inLanguage(order.name, 'en_US')}: ${check.en_US}`)
  const now = clock(world.now())
  // An answer with `A7,A9` leads to A7. If the answer has no `assetId`, the asset of the group
  // counts, and if no asset is found at all, place and asset come from the source order.
  const asset = data.assets.find(({ id }) => id === (item.answer?.assetId?.split(',')[0] ?? group.assetId))
  const common = {
    name,
    description: item.answer?.actualDescription || name,
    typeId: rule.typeId,
    priorityId: rule.priorityId,
    status: 'APPROVED',
    siteId: order.siteId,
    locationId: asset?.locationId ?? order.locationId,
    assetId: asset?.id ?? order.assetId,
    reporterId: user.id,
    workCentreId: source.workCentreId,
  } as const

  // A request needs no more than the common fields. Everything below is for work orders, which
  // also need times and a task.
  if (rule.kind === 'SR') return storeRequest(call, common)

  // The work is planned from now to the end of the same day; the first ten characters of `now`
  // serve as the date.
  const plan = { plannedStart: now, plannedFinish: `${now.slice(0, 10)} 23:59:00` }
  // Id and number are drawn from the list before the order is pushed, and the task below refers to
  // this id.
  const made = { ...common, ...plan, id: nextId('workOrders', data.workOrders), number: nextNumber(data.workOrders) }
  data.workOrders.push({
    ...made,
    classId: order.classId,
    activityId: order.activityId,
    memberId: order.memberId,
    projectTaskId: '0',
    appraisalId: '0',
    createdAt: now,
    scheduling: 'ASAP',
    needShut: false,
    downtimeStart: '',
    downtimeFinish: '',
    materialStatus: '',
    assembly: false,
  })
  // A new order gets exactly one task, in the work centre of the task that was being checked, with
  // nobody assigned yet.
  data.tasks.push({
    ...plan,
    id: nextId('tasks', data.tasks),
    number: '10',
    woId: made.id,
    name,
    status: 'APPROVED',
    workCentreId: source.workCentreId,
    memberId: '0',
    participants: [],
    assignMethod: 'SELF',
    actualStart: '',
    actualFinish: '',
  })
  return made
}

/** Creates what the answers of a group have asked for and does not exist yet. */
export const createFollowUps = (call: Call<object>, group: TaskCheckGroup) => {
  const { followUps: rules } = byId(call.data.standards, group.standardId)
  // The origin is the work order of the checked task, for requests as well as for orders.
  const sourceId = byId(call.data.tasks, group.taskId).woId
  for (const followUp of group.followUps.filter(({ docId }) => !docId)) {
    const rule = byId(rules, followUp.ruleId)
    const { id, number } = create(call, group, rule, followUp.itemId)
    call.data.origins.push({ kind: rule.kind, recordId: id, sourceKind: 'WO', sourceId })
    // `filter` hands out the stored entries themselves, so this changes the group. From here on
    // `keepCheckRecord` treats the follow-up as existing and keeps it.
    Object.assign(followUp, { docId: id, docNumber: number })
  }
}

/** Requests and work orders that follow from answers. */
export const operations = [
  get(area, 'GetWoClgTriggerToWoSrApi', ['woChecklistGroupId'], ({ data, user: { language }, sent }) => {
    const group = groupOf(data, sent.woChecklistGroupId)
    // If no work centre matches the task, the two fields for it stay undefined and the rules are
    // still listed.
    const centre = data.workCentres.find(({ id }) => id === byId(data.tasks, group.taskId).workCentreId)
    return byId(data.standards, group.standardId).followUps.map((rule) => {
      const typeName = typeNameOf(data, rule, language)
      // A rule with a condition is AUTO and carries the condition as JSON text; a rule without one
      // is MANUAL.
      return {
        id: rule.id,
        ruleId: rule.id,
        triggerType: rule.when ? 'AUTO' : 'MANUAL',
        rule: rule.when && { rule: JSON.stringify(inLanguage(rule.when, language)) },
        ...(rule.kind === 'SR'
          ? { srTypeId: rule.typeId, srType: typeName }
          : { woTypeId: rule.typeId, woType: typeName }),
        priority: rule.priorityId,
        priorityName: byId(data.priorities, rule.priorityId).name[language],
        workcenterId: centre?.id,
        workcenterName: centre?.name[language],
      }
    })
  }),

  post<{ woChecklistGroupId: string }>(area, 'PostWoTriggerExecApi', (call) =>
    createFollowUps(call, groupOf(call.data, call.sent.woChecklistGroupId)),
  ),
]
