import type { Dayjs } from 'dayjs'
import { serverTime } from '../server-time'

export interface WarrantyPeriod {
  effectiveStartDate?: string | null
  endDate?: string | null
}

const states = {
  yes: { warranty: 'yes', warrantyText: '保内' },
  no: { warranty: 'no', warrantyText: '保外' },
  unknow: { warranty: 'unknow', warrantyText: '不确定' },
}

export const noWarranty = { warranty: '', warrantyText: '' }

/** Both days count in full. */
const covers = ({ effectiveStartDate: first, endDate: last }: WarrantyPeriod, now: Dayjs) =>
  !(first && now.isBefore(serverTime(first), 'day')) && !(last && now.isAfter(serverTime(last), 'day'))

/** Whether an asset is under warranty now; where no period has a date, the type's `warrentyConfig` says. */
export const warrantyOf = (periods: readonly WarrantyPeriod[], warrentyConfig: string, now: Dayjs) => {
  const dated = periods.filter(({ effectiveStartDate, endDate }) => effectiveStartDate || endDate)
  if (dated.length) return dated.some((period) => covers(period, now)) ? states.yes : states.no
  return warrentyConfig === 'UNKNOW' ? states.unknow : warrentyConfig === 'OUT' ? states.no : noWarranty
}
