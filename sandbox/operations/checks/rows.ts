/*
 * Guards changes to a task's checks and turns stored check groups into the rows that are sent out.
 * Lookups come first: a group leads to its task, whose status decides whether change is allowed,
 * and to its standard, which supplies names, stage and rules. The items form a tree walked from
 * parent '0' downwards; counters, names and the test for open checks all rest on that walk, so
 * they agree on what is hidden. Nothing here writes to the data.
 */
import type { CheckGroup, Scenario } from '../../../src/domain/checks/groups'
import { byId, type Data } from '../../data'
import type { TaskCheckGroup, TaskCheckItem } from '../../data/checks/checks'
import type { FollowUpRule } from '../../data/checks/standards'
import type { WorkOrder } from '../../data/tasks/work'
import { words, type Language, type Words } from '../../data/values'
import { Refusal } from '../../envelope'
import type { Call } from '../../operation'

export const area = 'tova_maint_pf'

/**
 * Refuses instead of answering undefined, so callers can use the group at once. A missing id ends
 * here too, since no group matches it.
 */
export const groupOf = (data: Data, groupId: string | undefined) => {
  const group = data.checkGroups.find(({ id }) => id === groupId)
  if (!group) throw new Refusal('检查项组不存在', 'These checks do not exist')
  return group
}

export const taskToChange = (data: Data, taskId: string | undefined) => {
  const task = data.tasks.find(({ id }) => id === taskId)
  if (!task) throw new Refusal('任务不存在', 'The task does not exist')
  // These four statuses are final for checks. The test sits in the lookup, so whoever fetches the
  // task through this function cannot skip it.
  if (['PRECLOSED', 'CLOSED', 'CANCEL', 'UNABLE'].includes(task.status))
    throw new Refusal('任务已结束，不能修改检查项', 'The task has ended: its checks can no longer be changed')
  return task
}

/** A group that may still be changed. */
export const openGroup = (data: Data, groupId: string | undefined) => {
  // The group has to be found first, because only it knows the task whose status decides.
  const group = groupOf(data, groupId)
  taskToChange(data, group.taskId)
  return group
}

/**
 * Typed as a full Record, so a new Scenario does not compile until it has a label here; groupRow
 * reads the table without a fallback.
 */
const scenarios: Record<Scenario, Words> = {
  WO_START: words('工单开始前', 'Before the work order'),
  WOOP_START: words('任务开始前', 'Before the task'),
  WOOP_INPRG: words('任务执行中', 'During the task'),
  WOOP_FINISH: words('任务完工前', 'Before the task ends'),
  WO_FINISH: words('工单完工前', 'Before the work order ends'),
  WOOP_WSCH: words('任务排程前', 'Before scheduling'),
}

/** An asset with its place, or a place alone; null for neither. */
export const objectRow = ({ assets, locations }: Data, objectId: string, language: Language) => {
  // The id may belong to an asset or to a location. An asset 'A1' standing in 'L7' gives both;
  // 'L7' itself finds no asset, and the next line then tries the id as a location.
  const asset = assets.find(({ id }) => id === objectId)
  const location = locations.find(({ id }) => id === (asset?.locationId ?? objectId))
  // One of the two is enough. An asset whose location is not found still gives a row, with
  // locationId '0' and empty location texts.
  if (!asset && !location) return null
  return {
    locationId: location?.id ?? '0',
    locationName: location?.name[language] ?? '',
    locationMainDisplay: location?.name[language] ?? '',
    locationAuxDisplay: location?.number ?? '',
    assetId: asset?.id ?? '',
    assetName: asset?.name[language] ?? '',
    assetShortName: asset?.name[language] ?? '',
    assetNumber: asset?.number ?? '',
    assetNameplate: asset?.nameplate ?? '',
    assetDisplayName: asset?.name[language] ?? '',
    assetDisplayNumber: asset?.number ?? '',
    icon: asset ? `icon-${asset.icon}` : '',
    treeAssetDisplay: 'NAMEPLATE_NAME',
  }
}

/**
 * The kind has to be looked at before the id, because typeId points into a different table for
 * 'SR' than for the other kinds.
 */
export const typeNameOf = (data: Data, { kind, typeId }: FollowUpRule, language: Language) =>
  byId<{ id: string; name: Words }>(kind === 'SR' ? data.requestTypes : data.workOrderTypes, typeId).name[language]

/**
 * Gives direct children only; questions calls it again for each heading to go deeper. Top items
 * have '0' as their parent.
 */
export const itemsOf = (data: Data, group: TaskCheckGroup, parentId: string) =>
  data.checkItems.filter((item) => item.groupId === group.id && item.parentId === parentId)

/** The items that take an answer; what is hidden counts only when asked for. */
const questions = (data: Data, group: TaskCheckGroup, withHidden: boolean, parentId = '0'): TaskCheckItem[] =>
  itemsOf(data, group, parentId)
    .filter(({ standardItemId }) => withHidden || !group.hiddenIds.includes(standardItemId))
    .flatMap((item) =>
      byId(data.standardItems, item.standardItemId).valueType === 'CLASS'
        ? questions(data, group, withHidden, item.id)
        : [item],
    )

/**
 * With five answerable items, one of them hidden, and the other four answered normal, normal,
 * abnormal and not at all, totalQty is 5, qty 4, checkedNormalQty 2, checkedAbnormalQty 1 and
 * uncheckQty 1. uncheckNeedQty is 1 only if the open item is required, and hasOpenChecks tests
 * that number, so a hidden item never holds a task up.
 */
export const countersOf = (data: Data, group: TaskCheckGroup) => {
  // CLASS items are headings: they are replaced by the items below them and not counted. Hidden
  // ones are filtered out before the descent, so hiding a heading hides its whole branch.
  const shown = questions(data, group, false)
  // The flag is text, not a boolean. No answer and an answer without a flag both become '', which
  // counts as unchecked.
  const flagged = (flag: string) => shown.filter(({ answer }) => (answer?.normalFlag ?? '') === flag)
  return {
    totalQty: questions(data, group, true).length,
    qty: shown.length,
    uncheckQty: flagged('').length,
    uncheckNeedQty: flagged('').filter((item) => byId(data.standardItems, item.standardItemId).required).length,
    checkedNormalQty: flagged('true').length,
    checkedAbnormalQty: flagged('false').length,
  }
}

export const groupRow = ({ data, user, origin, centre }: Omit<Call, 'sent'>, group: TaskCheckGroup): CheckGroup => {
  const { language } = user
  // What all copies of a standard share is read from it at each call, so a change to the standard
  // shows in groups that already exist.
  const standard = byId(data.standards, group.standardId)
  // allCheckName stops after the first 20 visible questions. For the object, a name on the group
  // wins; otherwise the asset is looked up, or the location when assetId is '0'.
  return {
    ...countersOf(data, group),
    woChecklistGroupId: group.id,
    stdChecklistGroupId: standard.id,
    woId: byId(data.tasks, group.taskId).woId,
    woopId: group.taskId,
    name: standard.name[language],
    allCheckName: questions(data, group, false)
      .slice(0, 20)
      .map((item) => byId(data.standardItems, item.standardItemId).name[language])
      .join(language === 'zh_CN' ? '、' : ', '),
    scenario: standard.scenario,
    scenarioName: scenarios[standard.scenario],
    sourceactRelId: standard.id,
    clgroupSource: group.byHand ? 'MANUAL' : 'ACT',
    assetsRange: standard.assetsRange,
    assetsName: standard.objectTitle,
    assetSearchPageResultDTO: group.objectName
      ? { assetsName: group.objectName }
      : objectRow(data, group.assetId === '0' ? group.locationId : group.assetId, language),
    trigerList: group.followUps.map(({ ruleId, docId, docNumber }) => {
      // Rule ids are looked up within this group's own standard, so a follow-up must stem from a
      // rule of that standard.
      const rule = byId(standard.followUps, ruleId)
      return { typeName: typeNameOf(data, rule, language), triggerType: rule.kind, docId, docNumber }
    }),
    attachmentInfoList: standard.files.map((name) => ({ name, url: `${origin}${centre.path}/attachment/${name}` })),
    stdActLocList: group.pointIds.map((routeId) => ({ routeId })),
  }
}

/** Whether a task still has required items without an answer in one of the stages. */
export const hasOpenChecks = (data: Data, taskId: string, stages: readonly Scenario[]) =>
  data.checkGroups.some(
    (group) =>
      group.taskId === taskId &&
      stages.includes(byId(data.standards, group.standardId).scenario) &&
      countersOf(data, group).uncheckNeedQty > 0,
  )

/** What a task's record tells of checks and routes. A group of objects stands in place of the single asset. */
export const checkFieldsOf = (data: Data, order: WorkOrder, language: Language) => {
  const group = data.objectGroups.find(({ woIds }) => woIds.includes(order.id))
  // Without an object group the spread adds nothing, so woopAssetId and woopLocationId are absent
  // from the result. With one, both are '0'. inspectionRoute needs a group with at least one
  // point.
  return {
    checkManual: byId(data.workOrderTypes, order.typeId).number === 'INSPECT',
    inspectionRoute: Boolean(group?.points.length),
    woopAssetLocationId: group?.id ?? '0',
    woopAssetLocationName: group?.name[language] ?? '',
    ...(group && { woopAssetId: '0', woopLocationId: '0' }),
  }
}
