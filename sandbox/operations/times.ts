import { Unknown } from '../envelope'

const reader = (form: RegExp) => (time: string | null | undefined) => {
  if (!time) return ''
  if (!form.test(time)) throw new Unknown(`时间格式不正确：${time}`, `This time has a wrong form: ${time}`)
  return `${time.replaceAll('/', '-')}${' 00:00:00'.slice(time.length - 10)}`
}

/*
 * Each reads a time that was sent, as the books keep it. An operation that takes times in one form alone reads them by
 * the first two: another form is a fault of the caller.
 */

/** "2026-03-05 14:07:09" */
export const dashed = reader(/^\d{4}-\d\d-\d\d \d\d:\d\d:\d\d$/)

/** "2026/03/05 14:07:09" */
export const slashed = reader(/^\d{4}\/\d\d\/\d\d \d\d:\d\d:\d\d$/)

/** Either form, also without its end: as a picker gave it, or as it stands in the record that was read. */
export const anyTime = reader(/^\d{4}([-/])\d\d\1\d\d( \d\d:\d\d(:\d\d)?)?$/)
