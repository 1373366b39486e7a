import type { Text, Words } from '../tasks/task-record'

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
