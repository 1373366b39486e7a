import { serverTime } from '../server-time'
import type { Text } from '../texts'
import { minuteText } from './plan'

/** Planned down, already down, kept running. */
export const shutDownBtnList = [
  { value: '1', label: 'LBL_SHUTDOWN_PLANNED_DOWN', icon: 'icon-arrow-down', color: '#666' },
  { value: '0', label: 'LBL_SHUTDOWN_ALREADY_DOWN', icon: 'icon-arrow-down', color: '#d60404' },
  { value: '2', label: 'LBL_SHUTDOWN_NO_PLAN', icon: 'icon-arrow-up', color: '#4fcc8c' },
] as const

/** Whether the asset stands still for the work. What is marked is what is sent: `needShut` follows from `choice`. */
export interface Shutdown {
  choice: '' | (typeof shutDownBtnList)[number]['value']
  downtimeStart: string
  downtimeFinish: string
  /** The choice is only shown: nobody has made it, and nothing is sent for it. */
  presumed?: boolean
}

export const noShutdown = (): Shutdown => ({ choice: '', downtimeStart: '', downtimeFinish: '' })

export const isSameShutdown = (one: Shutdown, other?: Shutdown) => JSON.stringify(one) === JSON.stringify(other)

export const isDown = ({ choice }: Shutdown) => choice === '0'

export const needShutOf = ({ choice, presumed }: Shutdown) =>
  choice === '' || presumed ? null : choice === '2' ? 0 : 1

/** Only an asset that is down has times. */
export const chooseShutdown = (before: Shutdown, choice: Shutdown['choice']): Shutdown => ({
  ...(choice === '0' && !before.presumed ? before : noShutdown()),
  choice,
})

/** The server says no with 0, false and their texts. */
export const isYes = (flag: unknown) => !!flag && flag !== 'false' && flag !== '0'

/** The choice that a stored record stands for. */
export const storedShutdown = (needShut: unknown, start: Text | undefined, finish?: Text): Shutdown => ({
  choice: minuteText(start) ? '0' : isYes(needShut) ? '1' : '2',
  downtimeStart: minuteText(start),
  downtimeFinish: minuteText(finish),
})

/** That of a request, whose flag alone tells whether the asset stops, and may never have been set. */
export const reportedShutdown = (needShut: unknown, start: string): Shutdown => ({
  ...storedShutdown(needShut, start),
  ...(!isYes(needShut) && { choice: '2', presumed: (needShut ?? '') === '' }),
})

/** A shutdown lasts a minute at least. */
export const shutdownLimits = ({ downtimeStart, downtimeFinish }: Shutdown) => ({
  maxStartDate: minuteText(serverTime(downtimeFinish).subtract(1, 'minute')),
  maxEndDate: minuteText(serverTime(downtimeStart).add(1, 'minute')),
})
