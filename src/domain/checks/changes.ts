import type { Text } from '../texts'
import type { Answer, CheckItem, CheckRun, NewPhoto } from './engine'
import type { CheckPlace, NormalFlag } from './items'
import { slotIds, type ObjectFields } from './objects'
import type { CheckTrigger } from './rules'

export const photoForm = 'CHECKLIST'

/** The answer of one item as the server takes it. */
export interface ChecklistRecLine extends CheckPlace {
  woChecklistId: string
  checklistRecLineId?: Text
  checklistRecordId?: Text
  stdchecklistId?: Text
  value?: string
  values?: readonly string[]
  normalFlag: NormalFlag
  actualDescription: string
  isTrack?: Text
  isRecovered?: Text
  assetId?: string
  locationId?: string
  /** By its `uid` a photo that an earlier try has stored is known again. */
  fileLogs: { formMark: string; attachmentInfo: (Omit<NewPhoto, 'copy'> & { description: string })[] }[]
}

/** One save of one group. */
export type CheckRecord = ObjectFields & {
  recordTime: string
  recordUserId?: string
  woId: string
  woopId: string
  woChecklistGroupId: string
  checklistRecLines: ChecklistRecLine[]
  trigger: readonly CheckTrigger[]
}

const objectsOf = ({ normalFlag, slots }: Answer) => (normalFlag === 'false' ? slotIds(slots) : {})

const essence = (answer: Answer) =>
  JSON.stringify([answer.values, answer.description, answer.isRecovered, answer.isTrack, objectsOf(answer)])

const isChanged = ({ answer, loaded }: CheckItem) =>
  answer !== loaded && (answer.photos.length > 0 || essence(answer) !== essence(loaded))

/** The answer of an item that a rule hid is not saved; those inside a hidden sub-group are. */
const inSight = ({ touched }: CheckRun) => [...touched].filter(({ shown }) => shown)

const lineOf = ({ node, answer }: CheckItem): ChecklistRecLine => {
  const { checklistRecLineId, woChecklistId, checklistRecordId, stdchecklistId } = node
  const { mapLocationId, latitude, longitude, country, province, city, addressName } = { ...node, ...answer.place }
  const attachmentInfo = answer.photos.map(({ uid, name, size, url }) => ({ uid, name, size, description: '', url }))
  return {
    ...{ checklistRecLineId, woChecklistId, checklistRecordId, stdchecklistId },
    ...(node.multiSelect ? { values: answer.values } : { value: answer.values[0] }),
    normalFlag: answer.normalFlag,
    actualDescription: answer.description,
    isTrack: answer.isTrack,
    isRecovered: answer.isRecovered,
    ...objectsOf(answer),
    ...{ mapLocationId, latitude, longitude, country, province, city, addressName },
    fileLogs: attachmentInfo.length ? [{ formMark: photoForm, attachmentInfo }] : [],
  }
}

export const hasChanges = (run: CheckRun) => inSight(run).some(isChanged)

/**
 * What differs from the loaded tree, in the order in which it was given. `now` is the same visit, caught up with what
 * others have saved: their answers may hide an item, but never lose what this user has said of it.
 */
export const changesOf = (run: CheckRun, now = run) => {
  const items = new Map(now.items.map((item) => [item.node.woChecklistId, item]))
  return inSight(run)
    .map((item) => items.get(item.node.woChecklistId) ?? item)
    .filter(isChanged)
    .map(lineOf)
}

/** The standard items that are out of sight; a sub-group stands for all in it. */
export const hiddenIdsOf = (run: CheckRun) => {
  const below = (level: readonly CheckItem[]): string[] =>
    level.flatMap((item) => (item.shown ? below(item.children) : [item.node.sourceStdChecklistId]))
  return [...new Set(below(run.tree))]
}
