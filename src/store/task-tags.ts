import { shallowReactive } from 'vue'
import { specialStatusFormat, type TaggedTask, type TaskTag } from '@/domain/task-tags'
import { getWoSlaInfo } from '@/services/sla'

type Tagged<Row> = Row & { slaCommitmentStatus?: string; specialStatus: TaskTag[] }

/**
 * Gives a list's rows their tags. The rows can be shown at once: the tag of the service agreement, which takes a request
 * of its own, joins the others when it is known.
 */
export const withTags = <Row extends TaggedTask & { woId: string }>(rows: readonly Row[]): Tagged<Row>[] => {
  const tagged = rows.map((row) => shallowReactive({ ...row, specialStatus: specialStatusFormat({ ...row }) }) as Tagged<Row>)
  const addAgreements = (states: Record<string, string>) => {
    for (const row of tagged) {
      row.slaCommitmentStatus = states[row.woId]
      if (row.slaCommitmentStatus) row.specialStatus = specialStatusFormat(row)
    }
  }
  // Without an answer the rows go without this tag; the user has read why.
  getWoSlaInfo(rows.map(({ woId }) => woId)).then(addAgreements, () => undefined)
  return tagged
}
