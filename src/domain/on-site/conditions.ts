import type { Text } from '../texts'

/** A step of the work, ticked on the phone and sent with the completion. */
export interface TaskStep {
  id: string
  seq: number | string
  name: string
  acValue: 'YES' | 'NO'
}

export interface Condition {
  id: string
  nameName?: Text
  description?: Text
  itemNumber?: Text
  standard?: Text
  /** Of protective equipment: its picture on the file server. */
  img?: Text
}

/** What must hold before work on a task begins. */
export interface OperationConditions {
  protectionReqList: readonly Condition[]
  safetyCodList: readonly Condition[]
  announcementsList: readonly Condition[]
  environmentalReqList: readonly Condition[]
  personQuaList: readonly Condition[]
}

/** The lists in words: the panel names each entry, and who confirms them reads what they ask. */
const wordedLists = [
  { list: 'safetyCodList', title: '安全条件', named: 'nameName', asked: 'nameName' },
  { list: 'announcementsList', title: '注意事项', named: 'nameName', asked: 'description' },
  { list: 'environmentalReqList', title: '环境要求', named: 'itemNumber', asked: 'standard' },
  { list: 'personQuaList', title: '人员资质', named: 'nameName', asked: 'nameName' },
] as const

export const conditionGroups = (conditions: OperationConditions, wording: 'named' | 'asked') =>
  wordedLists
    .map((group) => ({ title: group.title, texts: conditions[group.list].map((entry) => entry[group[wording]] ?? '') }))
    .filter(({ texts }) => texts.length)

export const conditionsConfirmed = (status: Text | undefined) => ['INPRG', 'COMPLETED', 'CLOSED'].includes(status ?? '')

export const stepsLocked = (status: Text | undefined) => ['COMPLETED', 'CLOSED'].includes(status ?? '')
