import { http } from '@/core/http'
import { hasId } from '@/domain/ids'

interface SlaCommitment {
  originWoId: string
  status: string
}

/** How each work order stands to its service agreement: "START", "SUCCESS", "FAIL"… A later agreement counts. */
export const getWoSlaInfo = async (woIds: readonly (string | null | undefined)[]): Promise<Record<string, string>> => {
  const ids = [...new Set(woIds)].filter(hasId)
  if (!ids.length) return {}
  const { data } = await http.get<SlaCommitment[] | null>('/kapi/app/tova_maint_pf/getWoSlaCommitmentList', {
    woIds: ids.join(','),
  })
  return Object.fromEntries((data ?? []).map(({ originWoId, status }) => [originWoId, status]))
}
