/*
 * Describes an alert with the work orders and requests that it has led to, and the actions offered
 * on it. An action's `shown` just reads one flag of the record, so no status is weighed here, and
 * a flag that is null or absent gives a falsy answer.
 */
import type { Action } from '../action-table'
import type { Words } from '../tasks/task-record'
import type { Text } from '../texts'

/** A work order or a request that an alert has led to. */
export interface AlertLink extends Partial<
  Record<
    | ('name' | 'number' | 'status' | 'statusName' | 'priorityBgColor' | 'createTime' | 'typeIcon' | 'typeIconType')
    | `asset${'Name' | 'DisplayName' | 'Icon'}`
    | `location${'Main' | 'Aux'}Display`,
    Text
  >
> {
  id: string
  woopList?: { id: string }[] | null
}

/**
 * The template literals spell out the member names: `alertType${'Name' | 'Icon'}` would give
 * alertTypeName and alertTypeIcon. Partial lets them be absent, so `id` alone is required.
 */
export interface AlertRecord
  extends
    Partial<
      Record<
        | ('number' | 'status' | 'statusName')
        | `alertType${'Name' | 'PriorityName' | 'Icon' | 'IconType' | 'GbColor'}`
        | `asset${'Id' | 'DisplayName' | 'DisplayNumber' | 'Icon'}`
        | `location${'Id' | 'MainDisplay' | 'AuxDisplay'}`,
        Text
      >
    >,
    Partial<Record<`show${'Close' | 'CreateSr' | 'CreateWo'}Button`, boolean | null>> {
  id: string
  name?: Words | string
  woList?: AlertLink[] | null
  srList?: AlertLink[] | null
}

/** The server says which of them a user may take. */
export const alertActions: Action<AlertRecord, 'close' | 'SR' | 'WO'>[] = [
  { name: 'close', text: '直接关闭', icon: 'icon-marker-check', shown: (alert) => alert.showCloseButton },
  {
    name: 'SR',
    text: '生成服务申请单',
    icon: 'icon-clipboard-arrow-right',
    shown: (alert) => alert.showCreateSrButton,
  },
  { name: 'WO', text: '生成工作单', icon: 'icon-clipboard-arrow-right', shown: (alert) => alert.showCreateWoButton },
]
