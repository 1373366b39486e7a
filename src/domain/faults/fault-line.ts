import type { Text } from '../texts'

/** The types of level that a fault keeps, in the order in which they are told. */
export const faultTypes = ['part', 'risk', 'cause', 'remedy'] as const
export type FaultType = (typeof faultTypes)[number]

/** The member of a fault that each field of a collection template fills. */
export const collectionMembers = {
  failure: 'failureReason',
  duty: 'duty',
  extend1: 'extend1',
  extend2: 'extend2',
  extend3: 'extend3',
  extend4: 'remarks1',
  extend5: 'remarks2',
  extend6: 'remarks3',
} as const

export type CollectionMember = (typeof collectionMembers)[keyof typeof collectionMembers]

export const routeMembers = {
  part: 'allPartRoute',
  risk: 'allRiskRoute',
  cause: 'allCauseRoute',
  remedy: 'allRemedyRoute',
} as const

/** Nodes of a bill of materials, joined by ","; the server takes an empty list for none. */
export type BomValue = Text | readonly string[]

/**
 * A fault as the picker hands it over. Of each type it holds the id of the lowest chosen entry, the names of all
 * levels joined by " / ", and the typed texts joined by ";".
 */
export interface FaultRecord extends Partial<
  Record<`${FaultType}${'Id' | 'Name' | 'Manual'}` | CollectionMember, Text>
> {
  assetId?: Text
  failuresetRelationId?: Text
  bomLineId?: Text
  bomLineName?: Text
  bomId?: BomValue
  bomName?: BomValue
  description?: Text
  woId?: string
  woopId?: string
  srId?: string
  woFailureId?: string
  srFailureId?: string
  /** "Manual", or "SR" for a fault that came with the request. */
  failureSourceCode?: Text
  /** Its place in the list of a creation form. */
  index?: number
  /** No level that can have a value lacks one. */
  isOver?: boolean
}

/** A saved fault. The server's routes lead up from the chosen entry; those of `shownFault` lead down to it. */
export type FaultLine = FaultRecord &
  Partial<Record<(typeof routeMembers)[FaultType], { id?: string; name: string }[] | null>>

export const typedTexts = (manual: Text | undefined) => (manual ?? '').split(';').filter(Boolean)

/** A line of the server as pages show it and hand it to the picker. */
export const shownFault = <Line extends FaultLine>(line: Line): Line & { collectionName: string } => {
  const shown: FaultLine = {}
  for (const type of faultTypes) {
    const route = [...(line[routeMembers[type]] ?? [])].reverse()
    shown[routeMembers[type]] = route
    shown[`${type}Name`] = [...route.map(({ name }) => name), ...typedTexts(line[`${type}Manual`])].join(' / ')
  }
  const collected = Object.values(collectionMembers).map((member) => line[member])
  return { ...line, ...shown, collectionName: collected.filter(Boolean).join(';') }
}
