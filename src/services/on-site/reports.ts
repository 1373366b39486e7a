import { commonApi } from '@/core/base-data'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { AbnormalReport, reportToSend } from '@/domain/on-site/reports'
import type { TaskIds } from './task-ids'

const area = '/kapi/app/tova_maint_pf'

export const getReportTypes = () => commonApi.getDownListDefault('tova_abnormal_rpt', '', 'tova_types')

export const getAbnormalRptApi = ({ woId, woopId }: TaskIds) =>
  http.get<{ data?: AbnormalReport[] | null } | null>(`${area}/getAbnormalRptApi`, { woId, woopId })

export const saveOvertimeReport = (report: ReturnType<typeof reportToSend>) =>
  saves.post(`${area}/saveAbnormalRptApi`, report)
