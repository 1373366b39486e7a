import { hasId } from '../ids'
import { faultTypes, routeMembers, typedTexts, type FaultLine, type FaultRecord } from './fault-line'

/** What a level offers: a row of the failure set's tree, which has an id, or a default of the level. */
export interface Entry {
  message: string
  failureSetId?: string | null
  failureSetBomlineId?: string | null
  /** How often it has been chosen. */
  rate?: number | null
}

export interface FailureStructure {
  id: string
  number: string
  name: string
  type: string
  /** The level takes no typed entries. */
  noAutoIncrease?: boolean
  /** A value may be chosen again on a detail page. */
  allowModifica?: boolean
  defaultSet?: Entry[] | null
}

export interface FailureSet {
  failureRelationId?: string | null
  failureStructuresDTOList?: FailureStructure[] | null
}

export interface FailureSetRow {
  failureSetId: string
  failureSetContent: string
  rate?: number | null
}

/** One step of a fault's chain. Its value is a tree entry (`Id`, `Name`), or a typed or default text (`Manual`). */
export interface Level {
  number: string
  typeId: string
  typeName: string
  type: string
  noAutoIncrease: boolean
  allowModifica: boolean
  Id: string
  Name: string
  Manual: string
  defaults: Entry[]
  typeList: Entry[]
  /** Its rows of the tree are on their way, or could not be had. */
  pending?: 'loading' | 'failed'
  bomId: string
  bomName: string
}

const byRate = (entries: readonly Entry[]) => [...entries].sort((one, other) => (other.rate ?? -1) - (one.rate ?? -1))

export const levelsOf = (set: FailureSet | undefined): Level[] =>
  (set?.failureStructuresDTOList ?? []).map(
    ({ id, number, name, type, noAutoIncrease, allowModifica, defaultSet }) => ({
      number: String(number),
      typeId: id,
      typeName: name,
      type,
      noAutoIncrease: !!noAutoIncrease,
      allowModifica: !!allowModifica,
      Id: '',
      Name: '',
      Manual: '',
      defaults: byRate(defaultSet ?? []),
      typeList: byRate(defaultSet ?? []),
      bomId: '',
      bomName: '',
    }),
  )

export const valueOf = ({ Name, Manual }: Level) => Name || Manual
export const hasValue = (level: Level) => !!(level.Id || valueOf(level))

/** A level's defaults and the rows under the entry chosen above it; of two with one text the later stays. */
export const offer = (level: Level, rows: readonly FailureSetRow[], parentId?: string) => {
  const entries = rows
    .filter(({ failureSetId }) => failureSetId !== parentId)
    .map(({ failureSetId, failureSetContent, rate }): Entry => ({ failureSetId, message: failureSetContent, rate }))
  level.typeList = byRate([...new Map([...level.defaults, ...entries].map((each) => [each.message, each])).values()])
}

export const take = (level: Level, { failureSetId, message }: Entry) =>
  Object.assign(level, hasId(failureSetId) ? { Id: failureSetId, Name: message } : { Manual: message })

/** Empties a level and all below it, which also lose the entries that followed from it. */
export const clearFrom = (levels: readonly Level[], at: number) =>
  levels.slice(at).forEach((level, below) => {
    Object.assign(level, { Id: '', Name: '', Manual: '' }, below && { typeList: level.defaults, pending: undefined })
  })

/** Between 0 and 1 by the level's most chosen entry; a few uses don't yet make one stand out. */
export const weightOf = ({ rate }: Entry, { typeList }: Level) =>
  rate === undefined || rate === null ? undefined : rate / Math.max(typeList[0]?.rate ?? 0, 4)

/** A level with more entries is searched. */
export const shortList = 8
const shortMatches = 12

/** What a long list shows, and whether it has more to show. */
export const searchEntries = (entries: readonly Entry[], keyword: string, expanded: boolean) => {
  const matches = entries.filter(({ message }) => message.includes(keyword))
  const limit = keyword ? shortMatches : shortList
  return { shown: expanded ? matches : matches.slice(0, limit), folds: matches.length > limit }
}

/** ";" and " / " stand between the values of levels in a record: a text with one would come back as two. */
export const holdsSeparator = (text: string) => text.includes(';') || ` ${text} `.includes(' / ')

/** The fault of a request ends with its last symptom. */
export const endsRisks = (levels: readonly Level[], at: number) =>
  levels[at]?.type === 'RISK' && levels[at + 1]?.type !== 'RISK'

export const isComplete = (levels: readonly Level[]) => {
  const open = levels.find((level) => !hasValue(level))
  // Below a level that can have no value none is offered.
  return !open || (open.noAutoIncrease && !open.typeList.length && !open.pending)
}

/** What the levels give to the record. Ids are null until there is any value. */
export const chainOf = (levels: readonly Level[]): FaultRecord => {
  const record: FaultRecord = {}
  for (const type of faultTypes) {
    const own = levels.filter((level) => level.type === type.toUpperCase())
    const filled = (read: (level: Level) => string) => own.map(read).filter(Boolean)
    record[`${type}Id`] = filled(({ Id }) => Id).at(-1) ?? (levels.some(hasValue) ? '' : null)
    record[`${type}Name`] = filled(valueOf).join(' / ')
    record[`${type}Manual`] = filled(({ Manual }) => Manual).join(';')
  }
  return record
}

export const saysAnything = (record: FaultRecord) =>
  faultTypes.some((type) => record[`${type}Id`] || record[`${type}Manual`])

/** What the server writes for a fault that nobody has described. */
const undescribed = '未详细描述的故障'

export const withoutPlaceholder = (line: FaultLine): FaultLine =>
  !line.allPartRoute?.length && !line.partManual && line.riskManual === undescribed
    ? { ...line, riskManual: '', riskName: '' }
    : line

/** Gives a level the entry that an edited fault has there; nothing when the fault has no more. */
export type Restorer = (level: Level) => Entry | undefined

/** A saved line knows the ids of its entries. */
export const savedEntries = (line: FaultLine): Restorer => {
  const entries = faultTypes.flatMap((type) => [
    ...(line[routeMembers[type]] ?? []).map(({ id, name }) => ({ failureSetId: id, message: name })),
    ...typedTexts(line[`${type}Manual`]).map((message) => ({ message })),
  ])
  return () => {
    const entry = entries.shift()
    return entry && { ...entry, failureSetBomlineId: line.bomLineId }
  }
}

/** The line of a form knows only names. One that the level doesn't offer becomes a typed text. */
export const namedEntries = (line: FaultRecord): Restorer => {
  const types = faultTypes.map((type) => (line[`${type}Name`] ?? '').split(' / ').filter(Boolean))
  return ({ typeList }) => {
    const names = types.find(({ length }) => length)
    if (!names) return undefined
    // The server's own entries may hold the separator.
    for (let count = names.length; count > 0; count--) {
      const entry = typeList.find(({ message }) => message === names.slice(0, count).join(' / '))
      if (!entry) continue
      names.splice(0, count)
      return entry
    }
    return { message: names.shift()!, failureSetBomlineId: line.bomLineId }
  }
}
