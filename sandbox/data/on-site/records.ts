import type { Words } from '../values'

export interface Stay {
  id: string
  taskId: string
  memberId: string
  start: string
  /** Empty while the person is on site. */
  end: string
}

export interface SignIn {
  id: string
  taskId: string
  personId: string
  type: string
  /** The start of work that it belongs to, from 0. */
  seq: number
  createTime: string
  scanResult?: string
  mapLocation?: { mapLat: number; mapLng: number; description: string }
  /** The point of an inspection route, where it was one. */
  assetLocationId?: string
  routeId?: string
  routeType?: string
}

export interface Cost {
  id: string
  woId: string
  taskId: string
  typeId: string
  serviceId: string
  supplierId: string
  unitId: string
  start: string
  finish: string
  qty: number
  unitPrice: number
  total: number
  description: string
}

export interface ToolResource {
  id: string
  number: string
  name: Words
  type: string
  specification: string
  workCentreId: string
  assetId: string
}

export interface Tool {
  id: string
  taskId: string
  /** "0" for a typed line. */
  resourceId: string
  name: string
  type: string
  qty: number
  standard: string
  parameter: string
}

export interface Step {
  id: string
  taskId: string
  seq: number
  name: string
  acValue: '' | 'YES' | 'NO'
}

export interface Condition {
  id: string
  taskId: string
  kind: 'protection' | 'safety' | 'precaution' | 'environment' | 'qualification'
  name: string
  /** What it asks in full; of protective equipment its picture. */
  detail: string
}

export interface Report {
  id: string
  taskId: string
  types: string
  reasons: string
  planFinishTime: string
  predictEffect: string
  remedy: string
  temporaryCtl: string
  notes: string
  rptTime: string
  rptWorkcenterId: string
  rptWcPeopleId: string
}

export interface AppraisalRequest {
  id: string
  woId: string
  commentType: 'ACCEPTANCE' | 'SERVICE_COMMENT'
  name: Words
  rounds: number
  status: 'DRAFT' | 'SUBMITTED' | 'WAITPREV' | 'CANCLED' | 'UNABLE'
  writeChannel: 'NONE' | 'SMS' | 'WECHAT'
  appraiserId: string
  publicLevel: 'PUBLIC' | 'TASK_OWNER' | 'WO_OWNER'
  acceptancePass: '' | 'PASS' | 'NOPASS'
}
