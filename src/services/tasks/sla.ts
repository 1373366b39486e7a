import { http } from '@/core/http'
import { hasId } from '@/domain/ids'
import type { SlaClock } from '@/domain/tasks/task-parts'

/** The service agreements of work orders, whose ids are joined by ",", or of a request. */
export const getSlaCommitment = <Row = SlaClock>(query: { woIds: string } | { srId: string }, feedback?: boolean) =>
  http.get<Row[] | null>('/kapi/app/tova_maint_pf/getWoSlaCommitmentList', query, feedback)

/** How each work order stands to its service agreement: "START", "SUCCESS", "FAIL"… A later agreement counts. */
export const getWoSlaInfo = async (woIds: readonly (string | null | undefined)[]): Promise<Record<string, string>> => {
  const ids = [...new Set(woIds)].filter(hasId)
  if (!ids.length) return {}
  const { data } = await getSlaCommitment<{ originWoId: string; status: string }>({ woIds: ids.join(',') })
  return Object.fromEntries((data ?? []).map(({ originWoId, status }) => [originWoId, status]))
}
