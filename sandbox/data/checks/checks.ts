/*
 * Gives the sandbox's tasks their checklists by copying the company's standard lists. A copy
 * consists of a group for the task and one item for each standard item, linked back to it by id,
 * so wording and limits stay in the standard while answers go on the copy. Seeding reads tasks,
 * assets, places and people and adds a picture to the company's file links, so these must exist
 * beforehand. The copying functions append to the lists they are given.
 */
import type { Company } from '..'
import { text } from '../texts'
import { id, nextId, words, type Calendar, type Words } from '../values'
import { seedStandards, type StandardItem } from './standards'

/** A task's copy of a standard list. */
export interface TaskCheckGroup {
  id: string
  standardId: string
  taskId: string
  /**
   * False for the groups that are seeded here, unless the caller of copyStandard overrides it.
   */
  byHand: boolean
  assetId: string
  locationId: string
  objectName: string
  /** The standard items that the last save reported as hidden. */
  hiddenIds: string[]
  followUps: { ruleId: string; itemId: string; docId: string; docNumber: string }[]
  /** Places and assets of the task's route at which it is answered. */
  pointIds: string[]
}

export interface CheckAnswer {
  id: string
  value?: string
  values?: readonly string[]
  /**
   * The text "true" or "false", not a boolean.
   */
  normalFlag: string
  actualDescription?: string
  isTrack?: string | null
  isRecovered?: string | null
  /** Ids joined by ",". */
  assetId?: string
  locationId?: string
  place?: Record<string, unknown>
  recorderId: string
  recordTime: string
}

export interface TaskCheckItem {
  id: string
  groupId: string
  standardItemId: string
  /**
   * The id of another copied item, not of a standard item; "0" at the top.
   */
  parentId: string
  answer?: CheckAnswer
}

/** Places and assets that work orders cover together. Its route visits `points`, which name members. */
export interface ObjectGroup {
  id: string
  name: Words
  woIds: string[]
  lockOrder: boolean
  members: { objectId: string; enable: boolean }[]
  points: { objectId: string; required: boolean }[]
}

interface Books {
  standardItems: StandardItem[]
  checkGroups: TaskCheckGroup[]
  checkItems: TaskCheckItem[]
}

/** Copies a standard item with all below it into a group. */
export const copyItem = (books: Books, groupId: string, standardItemId: string, parentId: string) => {
  // The new id is worked out from the list, so the copy must be pushed before its children ask for
  // theirs. The children then hang on this new id, not on the standard's.
  const own = nextId('checkItems', books.checkItems)
  books.checkItems.push({ id: own, groupId, standardItemId, parentId })
  for (const child of books.standardItems.filter((item) => item.parentId === standardItemId))
    copyItem(books, groupId, child.id, own)
}

/**
 * Only items at the top are copied here, because copyItem brings along what lies below them.
 * Fields in "more" replace the defaults, as they are spread last. For CL-03 the group starts with
 * one hidden id, that of 停机原因.
 */
export const copyStandard = (books: Books, standardId: string, taskId: string, more: Partial<TaskCheckGroup> = {}) => {
  const items = books.standardItems.filter((item) => item.standardId === standardId)
  const group: TaskCheckGroup = {
    id: nextId('checkGroups', books.checkGroups),
    standardId,
    taskId,
    byHand: false,
    assetId: '0',
    locationId: '0',
    objectName: '',
    hiddenIds: items.filter(({ hidden }) => hidden).map((item) => item.id),
    followUps: [],
    pointIds: [],
    ...more,
  }
  books.checkGroups.push(group)
  for (const item of items.filter(({ parentId }) => parentId === '0')) copyItem(books, group.id, item.id, '0')
  return group
}

export const seedChecks = ({ tasks, assets, locations, people, fileLinks }: Company, { past }: Calendar) => {
  const { standards, standardItems } = seedStandards()
  const books: Books = { standardItems, checkGroups: [], checkItems: [] }
  // Tasks are found by their Chinese name, so renaming one in its own seed breaks the seeding
  // here.
  const task = (name: string) => tasks.find((each) => each.name === name)!
  const object = (number: string) => [...assets, ...locations].find((each) => each.number === number)!.id
  const give = (taskName: string, number: string, more?: Partial<TaskCheckGroup>) =>
    copyStandard(books, standards.find((each) => each.number === number)!.id, task(taskName).id, more)

  give('一号循环水泵轴承异响', 'CL-01')
  for (const number of ['CL-02', 'CL-03', 'CL-04']) give('冲压线点检', number)
  // The round gets a separate group for each point that is to be answered, which is why CL-07 is
  // given twice: once for A-2003 and once for A-2004.
  give('水泵房日常巡检', 'CL-08', { pointIds: [object('L2-B')] })
  give('水泵房日常巡检', 'CL-07', { pointIds: [object('A-2003')] })
  give('水泵房日常巡检', 'CL-07', { pointIds: [object('A-2004')] })
  give('回火炉热电偶校准', 'CL-09')

  const done = give('一号螺杆空压机换油', 'CL-10', { assetId: object('A-2001') })
  // Matched by position with the three items of CL-10, so a change in their order there must be
  // repeated here. The 38 is normal because the item allows 30 to 45.
  const answers = [
    { value: 'Y', normalFlag: 'true' },
    {
      value: 'N',
      normalFlag: 'false',
      actualDescription: text('回油管接头渗油，已紧固', "The return pipe's coupling seeped, now tightened"),
      isRecovered: 'Y',
      isTrack: 'Y',
    },
    { value: '38', normalFlag: 'true' },
  ]
  const recorderId = people.find(({ login }) => login === 'tech')!.id
  books.checkItems
    .filter(({ groupId }) => groupId === done.id)
    .forEach((item, n) => {
      item.answer = { id: id('checkAnswers', n + 1), recorderId, recordTime: past(0, '09:10'), ...answers[n]! }
    })
  // Hangs on the first answer, the one about the oil level, through the id that was given to it
  // above.
  fileLinks.push({
    formMark: 'CHECKLIST',
    pkId: id('checkAnswers', 1),
    uid: 'file-oil-level',
    name: 'leak.svg',
    url: '/attachment/leak.svg',
    type: 'image',
    size: 640,
    sort: 0,
    duration: '',
    attTypeId: '',
    description: '',
    createTime: past(0, '09:10'),
  })

  // A-2001 is a member that is switched off, and so it is left out of the points. Of the four
  // points the first two, L2-B and A-2003, are required.
  const objectGroups: ObjectGroup[] = [
    {
      id: id('objectGroups', 1),
      name: words('水泵房巡检路线', 'Pump room round'),
      woIds: [task('水泵房日常巡检').woId],
      lockOrder: true,
      members: ['L2-B', 'A-2003', 'A-2004', 'A-2005', 'A-2001'].map((number) => ({
        objectId: object(number),
        enable: number !== 'A-2001',
      })),
      points: ['L2-B', 'A-2003', 'A-2004', 'A-2005'].map((number, n) => ({
        objectId: object(number),
        required: n < 2,
      })),
    },
  ]
  return { standards, objectGroups, ...books }
}
