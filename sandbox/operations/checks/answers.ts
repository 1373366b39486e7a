/*
 * Shows the checks of a group as a tree with their answers, and saves new answers. The answer lies
 * on the item in `data.checkItems`, while name, type and the like come from the standard item it
 * was copied from. A save also books the follow-ups that were asked for, with an empty `docId`;
 * `createFollowUps` later creates the records and fills it in.
 */
import type { CheckRecord } from '../../../src/domain/checks/changes'
import type { CheckTreeNode } from '../../../src/domain/checks/items'
import { byId, type Data } from '../../data'
import type { TaskCheckGroup } from '../../data/checks/checks'
import { inLanguage } from '../../data/texts'
import { clock, nextId, type Language } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { linkFiles } from '../capture/files'
import { dashed } from '../times'
import { area, groupOf, itemsOf, objectRow, openGroup } from './rows'

/**
 * Starts at parent '0' and calls itself with the item's own id, but only for items of type CLASS.
 * Whatever hangs below another type doesn't appear.
 */
const treeOf = (data: Data, group: TaskCheckGroup, language: Language, parentId = '0'): CheckTreeNode[] =>
  itemsOf(data, group, parentId).map(({ id, standardItemId, answer }) => {
    const { name, valueType, required, asks } = byId(data.standardItems, standardItemId)
    // Both fields may hold several ids separated by commas. Assets come first, then locations, and
    // ids without an object are dropped below.
    const objectIds = [answer?.assetId, answer?.locationId].flatMap((ids) => ids?.split(',') ?? [])
    // The two spreads stand first so that the named fields win over any of the same name. There is
    // no separate record of a save: the group's id serves as `checklistRecordId`.
    return {
      ...asks,
      ...answer?.place,
      woChecklistId: id,
      woChecklistGroupId: group.id,
      sourceStdChecklistId: standardItemId,
      stdchecklistId: standardItemId,
      checklistRecLineId: answer?.id ?? null,
      checklistRecordId: answer ? group.id : null,
      name: name[language],
      valueType,
      mustCheckFlag: required,
      visable: group.hiddenIds.includes(standardItemId),
      actualValue: answer?.value ?? '',
      actualValues: answer?.values?.slice(),
      actualDescription: answer?.actualDescription ?? '',
      normalFlag: (answer?.normalFlag ?? '') as CheckTreeNode['normalFlag'],
      isRecovered: answer?.isRecovered ?? '',
      isTrack: answer?.isTrack ?? '',
      assetSearchPage: objectIds.flatMap((objectId) => objectRow(data, objectId, language) ?? []),
      recorderName: answer && byId(data.people, answer.recorderId).name[language],
      recordTime: answer?.recordTime,
      subCheckList: valueType === 'CLASS' ? treeOf(data, group, language, id) : [],
    }
  })

/** Follow-ups that were promised and don't exist yet: a finding that is taken back takes its own along. */
const promised = ({ checkItems }: Data, { followUps }: TaskCheckGroup) =>
  followUps.filter(({ docId, itemId }) => !docId && byId(checkItems, itemId).answer?.normalFlag === 'false')

/** Books one save of a group: all of it, or nothing. A record that names no follow-ups leaves those that are promised. */
export const keepCheckRecord = (call: Call<object>, record: Partial<CheckRecord> = {}) => {
  const { data, user, world } = call
  const group = openGroup(data, record.woChecklistGroupId)
  // Finds every item before anything is written, so that one unknown check refuses the save while
  // the data is still untouched. An item of another group counts as unknown.
  const lines = (record.checklistRecLines ?? []).map((line) => {
    const item = data.checkItems.find(({ id, groupId }) => id === line.woChecklistId && groupId === group.id)
    if (!item) throw new Refusal('检查项不存在', 'The check does not exist')
    return { item, line }
  })

  for (const { item, line } of lines) {
    const { value, values, normalFlag, actualDescription, isTrack, isRecovered, assetId, locationId } = line
    const { latitude, longitude, country, province, city, addressName } = line
    // Collected anew for each line, because `nextId` has to see the answers that earlier lines of
    // this save have just received.
    const answers = data.checkItems.flatMap(({ answer }) => answer ?? [])
    // The answer is replaced as a whole, so a field that isn't sent is lost. Only the id survives,
    // since the photos of the answer hang on it.
    item.answer = {
      id: item.answer?.id ?? nextId('checkAnswers', answers),
      ...{ value, values, normalFlag, actualDescription, isTrack, isRecovered, assetId, locationId },
      place: { latitude, longitude, country, province, city, addressName },
      recorderId: user.id,
      recordTime: dashed(record.recordTime) || clock(world.now()),
    }
    for (const { formMark, attachmentInfo } of line.fileLogs ?? []) {
      const photos = attachmentInfo.map((file) => ({ ...file, type: 'image' as const }))
      linkFiles(call, formMark, item.answer.id, photos)
    }
  }

  group.assetId = record.assetId ?? '0'
  group.locationId = record.locationId ?? '0'
  group.objectName = record.assetsName ?? ''

  // A follow-up that exists stays, and is not asked for a second time.
  const created = group.followUps.filter(({ docId }) => docId)
  // Compares by rule, not by item: if rule A already has a document, a trigger for A is dropped
  // even when another check asks for it, while B is booked.
  const asked = record.trigger
    ?.filter(({ trigerTypeId }) => !created.some(({ ruleId }) => ruleId === trigerTypeId))
    .map(({ trigerTypeId, woChecklistId }) => ({
      ruleId: trigerTypeId,
      itemId: woChecklistId,
      docId: '',
      docNumber: '',
    }))
  // Has to come after the answers are written, as `promised` judges by the new ones. An empty
  // `trigger` list drops all follow-ups without a document; a missing one keeps those whose check
  // still fails.
  group.followUps = [...created, ...(asked ?? promised(data, group))]
}

/** The items of one group with their answers. */
export const operations = [
  get(area, 'GetWoCheckListTreeApi', ['woChecklistGroupId'], ({ data, user, sent }) =>
    treeOf(data, groupOf(data, sent.woChecklistGroupId), user.language),
  ),

  get(area, 'getStdCheckRuleList', ['woChecklistGroupsId'], ({ data, user, sent }) =>
    byId(data.standards, groupOf(data, sent.woChecklistGroupsId).standardId).displayRules.map((rule) => ({
      displayFieldIds: rule.show.join(),
      hideFieldIds: rule.hide.join(),
      rule: JSON.stringify(inLanguage(rule.when, user.language)),
    })),
  ),

  post<{ abc: CheckRecord }>(area, 'PostCheckListRecAndLineBatchSave', (call) => keepCheckRecord(call, call.sent.abc)),

  post<{ woChecklistGroupId: string; stdchecklistIds: string[] }>(area, 'uptWoChecklistVisable', ({ data, sent }) => {
    // The ids are those of standard items, and the list replaces the former one entirely.
    openGroup(data, sent.woChecklistGroupId).hiddenIds = sent.stdchecklistIds ?? []
  }),
]
