import { shallowReactive } from 'vue'
import type { PagedData } from '@/core/envelope'
import { told } from '@/core/http'
import { specialStatusFormat, type TaggedTask, type TaskTag } from '@/domain/tasks/task-tags'
import { getWoSlaInfo } from '@/services/tasks/sla'

type Tagged<Row> = Row & { slaCommitmentStatus?: string; specialStatus: TaskTag[] }

/** How work orders last stood to their service agreements: a list that is read again keeps its tags meanwhile. */
const agreements = new Map<string, string | undefined>()

/** The ids go out in the address, and servers refuse a long one. */
const mostAsked = 100

const tag = (rows: readonly Tagged<TaggedTask & { woId: string }>[]) => {
  for (const row of rows) {
    row.slaCommitmentStatus = agreements.get(row.woId)
    row.specialStatus = specialStatusFormat(row)
  }
}

const learn = async (rows: Parameters<typeof tag>[0]) => {
  const states = await getWoSlaInfo(rows.map(({ woId }) => woId))
  rows.forEach(({ woId }) => agreements.set(woId, states[woId]))
  tag(rows)
}

/**
 * Gives a list's rows their tags. The rows can be shown at once: the tag of the service agreement, which takes a request
 * of its own, joins the others when it is known.
 */
export const withTags = <Row extends TaggedTask & { woId: string }>(rows: readonly Row[]): Tagged<Row>[] => {
  const tagged = rows.map((row) => shallowReactive({ ...row }) as Tagged<Row>)
  tag(tagged)
  // Rows without an answer go without this tag; the user has read why.
  for (let at = 0; at < tagged.length; at += mostAsked) learn(tagged.slice(at, at + mostAsked)).catch(told)
  return tagged
}

/** The page in an answer, its rows tagged. */
export const taggedPage = <Row extends TaggedTask & { woId: string }>({ data }: { data: PagedData<Row> | null }) => ({
  ...data,
  data: withTags(data?.data ?? []),
})
