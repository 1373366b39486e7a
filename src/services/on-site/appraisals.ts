/*
 * Reads the appraisal requests of a work order, sends notices about them, and fetches templates,
 * recorded evaluations and their photos. Notices go through `saves`, the rest are queries.
 */
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { AppraisalRequest } from '@/domain/on-site/appraisals'
import type { EvaluateTemplate, RecordedEvaluation } from '@/domain/on-site/evaluation'
import { getSrAppraisal } from '../home/appraisal'

const area = '/kapi/app/tova_maint_pf'

/**
 * The work order goes out as `id`, and `commentType` picks which kind of appraisal is read.
 */
export const getWoAppraisalResults = (woId: string, commentType: 'ACCEPTANCE' | 'SERVICE_COMMENT') =>
  http.post<AppraisalRequest[] | null>(`${area}/getWoAppraisalResults`, { id: woId, commentType })

interface Notice {
  woId: string
  woopId: string
  appraisalResultsId: string
}

export const pushMobileMsg = (notice: Notice) => saves.post(`${area}/pushMobileMsg`, notice)

/**
 * The notice is the same as for pushMobileMsg, with a fixed template number added as text, which
 * keeps its leading zero.
 */
export const pushWxMsg = (notice: Notice) => saves.post(`${area}/pushWxMsg`, { ...notice, templateNumber: '02' })

export const getAppraisalTempletsDetailOne = (id: string) =>
  http.post<Partial<EvaluateTemplate> | null>(`${area}/getAppraisalTempletsDetailOne`, { id })

export const getRecordedEvaluations = (srId: string) => getSrAppraisal<RecordedEvaluation[]>({ srId })

/**
 * Despite the operation's name this is a GET.
 */
export const getEvaluationPhotos = (pkId: string) =>
  http.get<{ url: string }[] | null>('/kapi/app/tova_base_data/postFileLogFetch', { formMark: 'SR_ACCEPTANCE', pkId })
