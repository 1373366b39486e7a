import { http } from '@/core/http'
import type { AppraisalRequest } from '@/domain/on-site/appraisals'

const area = '/kapi/app/tova_maint_pf'

export const getWoAppraisalResults = (woId: string, commentType: 'ACCEPTANCE' | 'SERVICE_COMMENT') =>
  http.post<AppraisalRequest[] | null>(`${area}/getWoAppraisalResults`, { id: woId, commentType })

interface Notice {
  woId: string
  woopId: string
  appraisalResultsId: string
}

export const pushMobileMsg = (notice: Notice) => http.post(`${area}/pushMobileMsg`, notice)

export const pushWxMsg = (notice: Notice) => http.post(`${area}/pushWxMsg`, { ...notice, templateNumber: '02' })
