/*
 * Lists the check groups of a task and the standards behind them, adds and deletes groups, and
 * inserts single checks. A group is a copy of a standard, with its own items in `data.checkItems`
 * that point back to the standard items. Operations that change something test the whole request
 * first and write afterwards, so a refusal leaves the groups as they were.
 */
import { byId, type Data } from '../../data'
import { copyItem, copyStandard } from '../../data/checks/checks'
import type { Standard } from '../../data/checks/standards'
import { words, type Language, type Words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, ofTask, post } from '../../operation'
import { area, groupRow, openGroup, taskToChange } from './rows'

/**
 * A value type that is not listed here gives a row without a type name, not an error.
 */
const valueTypes: Record<string, Words> = {
  CLASS: words('分组', 'Sub-group'),
  'Y/N': words('正常/异常', 'Pass or fail'),
  NUM: words('数值', 'Number'),
  METER: words('仪表读数', 'Meter reading'),
  DATE: words('日期', 'Date'),
  TEXT: words('文本', 'Text'),
  SINGLE: words('单选', 'One choice'),
  MUTI: words('多选', 'Several choices'),
}

const standardRow = (data: Data, standard: Standard, language: Language) => {
  // Builds the tree from the flat list: it starts at '0' and looks for the children of each item
  // in turn. An item without children ends the descent with an empty list.
  const below = (parentId: string): object[] =>
    data.standardItems
      .filter((item) => item.standardId === standard.id && item.parentId === parentId)
      .map((item) => ({
        stdChecklistGroupId: standard.id,
        entryId: item.id,
        stdChecklistName: item.name[language],
        stdChecklistValueTypeName: valueTypes[item.valueType]?.[language],
        stdChecklistGroup: below(item.id),
      }))
  return {
    stdChecklistGroupId: standard.id,
    stdChecklistGroupName: standard.name[language],
    stdChecklistGroupNumber: standard.number,
    manualFlag: standard.manual,
    stdChecklistGroup: below('0'),
  }
}

/**
 * Limits the `count` of one entry, not the sum over a request.
 */
const mostCopies = 10_000

/** The check groups of a task, and the standards that they are made from. */
export const operations = [
  get(area, 'GetWoCheckListGroupCount', ofTask, (call) =>
    call.data.checkGroups.filter(({ taskId }) => taskId === call.sent.woopId).map((group) => groupRow(call, group)),
  ),

  get(area, 'getWoTypeInStdCheckListGroupList', ['woTypeId'], ({ data, user }) =>
    data.standards.map((standard) => standardRow(data, standard, user.language)),
  ),

  get(area, 'GetInCheckGroupListByWoopId', ['woopId'], ({ data, user, sent }) =>
    data.standards
      .filter(({ id }) => data.checkGroups.some((group) => group.taskId === sent.woopId && group.standardId === id))
      .map((standard) => ({ ...standardRow(data, standard, user.language), woStdChecklistGroupId: standard.id })),
  ),

  post<{ woopId: string; stdChecklistGroupIds: { id: string; count: number }[] }>(
    area,
    'postWoCheckListGroupBatchCreate',
    ({ data, sent: { woopId, stdChecklistGroupIds: wanted = [] } }) => {
      const task = taskToChange(data, woopId)
      // A pass of its own, so that a bad second entry is found before the first has been copied.
      // An unknown standard is refused just like one that may not be added by hand.
      for (const { id, count } of wanted) {
        if (!data.standards.find((each) => each.id === id)?.manual)
          throw new Refusal('该检查项组不允许手工添加', 'These checks cannot be added by hand')
        // `Number.isInteger` doesn't convert, so the text '3' is refused as well as 2.5 and a
        // missing count.
        if (!Number.isInteger(count) || count < 1 || count > mostCopies)
          throw new Refusal('数量不正确', 'The quantity is not valid')
      }
      // Two of A and one of B make three separate groups. The `byHand` mark is what later allows
      // them to be deleted.
      for (const { id, count } of wanted)
        for (let n = 0; n < count; n++) copyStandard(data, id, task.id, { byHand: true })
    },
  ),

  post<{ woChecklistGroupIds: string[] }>(area, 'deleteWoCheckListGroupBatchDelete', ({ data, sent }) => {
    const ids = sent.woChecklistGroupIds ?? []
    // One group that was not added by hand refuses the whole request. An empty list passes and
    // deletes nothing.
    if (!ids.every((id) => openGroup(data, id).byHand))
      throw new Refusal('只能删除手工添加的检查项组', 'Only checks that were added by hand can be deleted')
    data.checkGroups = data.checkGroups.filter(({ id }) => !ids.includes(id))
    // The items go along with their group; otherwise they would stay behind with a `groupId` that
    // leads nowhere.
    data.checkItems = data.checkItems.filter(({ groupId }) => !ids.includes(groupId))
  }),

  post<{ standardChecklistsId: string; woChecklistGroupsId: string; woChecklistsId: string }>(
    area,
    'postWoChecklists',
    ({ data, sent }) => {
      const group = openGroup(data, sent.woChecklistGroupsId)
      const standardItem = data.standardItems.find(({ id }) => id === sent.standardChecklistsId)
      if (!standardItem) throw new Refusal('标准检查项不存在', 'The standard check does not exist')
      // The parent is looked up within this group only, so an item of another group can't become
      // one.
      const parent = data.checkItems.find(({ id, groupId }) => id === sent.woChecklistsId && groupId === group.id)
      // Without `woChecklistsId` the check goes to the top level, under '0'. With one, the parent
      // must exist and be a CLASS, because `treeOf` doesn't look below other types and the new
      // check would never be shown.
      if (sent.woChecklistsId && (!parent || byId(data.standardItems, parent.standardItemId).valueType !== 'CLASS'))
        throw new Refusal('只能在分组下插入检查项', 'Checks can be inserted into groups only')
      copyItem(data, group.id, standardItem.id, parent?.id ?? '0')
    },
  ),
]
