import type { ScanCodeResult } from '../capture/scan-code'
import type { TaskRecord } from '../tasks/task-record'

/** The ways to sign in, in the order in which they are offered. */
export const signWays = [
  { code: 'PHOTO', name: '拍照签到', description: '请拍摄您的工作环境', icon: 'camera-filled' },
  { code: 'SCAN', name: '扫码签到', description: '扫描设备编码或位置', icon: 'scan' },
  { code: 'POSITION', name: '位置签到', description: '获取当前位置', icon: 'icon-map-marker-radius' },
  { code: 'SAFETY', name: '安全确认', description: '开工前请确认作业条件', icon: 'safety' },
] as const

export type SignCode = (typeof signWays)[number]['code']

/** Whether enough has been done under a task's level of control; `done` has an entry for each way that is offered. */
export const isSignedIn = (control: string | null | undefined, done: readonly boolean[]) => {
  if (control === 'NO_REQUIRED') return true
  if (control === 'UNNECESSARY' || control === 'ANY') return done.includes(true)
  return control === 'NECESSARY' && !done.includes(false)
}

/** What a structured code calls each mark of the task's object. */
const marks = {
  asset_number: 'woopAssetNumber',
  asset_nameplate: 'woopAssetNameplate',
  location_number: 'woopLocationNumber',
  location_nameplate: 'woopLocationNameplate',
} as const

/** A code that is an address holds its values encoded. */
const readings = (value: string) => {
  try {
    return [value, decodeURIComponent(value)]
  } catch {
    return [value]
  }
}

/** The number or nameplate of the task's asset or location that a code names; undefined for a foreign code. */
export const scannedMark = (code: ScanCodeResult, task: Pick<TaskRecord, (typeof marks)[keyof typeof marks]>) =>
  (Object.keys(marks) as (keyof typeof marks)[])
    .flatMap((key) =>
      (code.keyword ? [code.keyword] : readings(code[key] ?? '')).filter((read) => read === task[marks[key]]),
    )
    .find(Boolean)

/** One point of an inspection route. */
export interface RoutePointOption {
  assetLocationId?: string | null
  routeId?: string | null
  routeType?: string | null
}

export interface SignInPhoto {
  name: string
  size: number
  description: string
  localUrl: string
  url: string
}

/** What the position map reports. */
export interface PositionReport {
  readyFlag: boolean
  lat?: number
  lng?: number
  address: string
}
