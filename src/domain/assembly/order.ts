import type { Text } from '../texts'
import type { SerialRow } from './install'

/** A work order that builds one asset from its bill. */
export interface AssemblyOrder {
  woId: string
  woNumber?: Text
  name?: Text
  statusCode?: Text
  statusName?: Record<string, string> | null
  woTypeName?: Text
  priorityName?: Text
  priorityColor?: Text
  icon?: Text
  iconType?: Text
  workcenterId?: Text
  assetId?: Text
  assetName?: Text
  assetNumber?: Text
  assetSerial?: Text
  assetStatusCode?: Text
  assetStatusName?: Text
}

interface Assembler {
  id?: string
  workcenters: readonly {
    workcenterId: string
    workcenterPeopleId: string
    sitp_id?: string
    planerFlag?: boolean | string
  }[]
}

export const isUnfinished = ({ statusCode }: AssemblyOrder) => statusCode !== 'COMPLETED' && statusCode !== 'CLOSED'

/** The user plans the order's work centre. */
export const woCenterChargeIsUser = (order: AssemblyOrder, user: Assembler | undefined) =>
  String(user?.workcenters.find(({ workcenterId }) => workcenterId === order.workcenterId)?.planerFlag) === 'true'

/** The user assembles as a person of his first work centre. */
export const actorOf = (user: Assembler | undefined) => {
  const centre = user?.workcenters[0]
  return { workcenterId: centre?.workcenterId, workcenterPeopleId: centre?.workcenterPeopleId }
}

/** What an order is created for: a code, an asset, or a material with or without its serial number. */
export type AssemblySubject =
  | { keyword: string }
  | { assetId: string }
  | { materialId: string; keyword?: string; needCreateSn?: string }

export const subjectOfSerial = (materialId: string, { sn, needCreateSn }: SerialRow): AssemblySubject =>
  needCreateSn ? { materialId, needCreateSn } : { materialId, keyword: sn ?? '' }

export const creationRequest = (subject: AssemblySubject, user: Assembler | undefined) => ({
  ...subject,
  ...actorOf(user),
  createrId: user?.id,
  siteId: user?.workcenters[0]?.sitp_id,
})
