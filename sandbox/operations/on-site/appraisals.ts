/*
 * Serves the requests to accept or rate finished work, the one acceptance template, and the
 * acceptances given so far. Requests are filtered by work order and comment type and numbered from
 * 1 in the order they are stored. A given acceptance is rebuilt from the template: its answers are
 * matched to the template's lines by position, so reordering those lines would attach old answers
 * to the wrong questions.
 */
import { byId } from '../../data'
import { acceptanceTemplate } from '../../data/on-site/evaluations'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { area } from './task'

/**
 * Shared by both push operations. It sends and stores nothing; its whole effect is to refuse or to
 * let the call pass.
 */
const notify = ({ data, sent }: Call<{ appraisalResultsId: string }>) => {
  const request = data.appraisalRequests.find(({ id }) => id === sent.appraisalResultsId)
  // An unknown id leaves request undefined, so it is refused in the same way as a request that is
  // no longer a draft.
  if (request?.status !== 'DRAFT') throw new Refusal('该评价无需通知', 'Nobody needs to be told of this evaluation')
}

/** Who is asked to accept finished work, or to rate it. */
export const operations = [
  post<{ id: string; commentType: string }>(area, 'getWoAppraisalResults', ({ data, sent, user: { language } }) =>
    data.appraisalRequests
      .filter(({ woId, commentType }) => woId === sent.id && commentType === sent.commentType)
      .map((request, n) => ({
        ...request,
        name: request.name[language],
        seqGroup: n + 1,
        appraiserName: byId(data.people, request.appraiserId).name[language],
      })),
  ),
  post(area, 'pushMobileMsg', notify),
  post(area, 'pushWxMsg', notify),

  post<{ id: string }>(area, 'getAppraisalTempletsDetailOne', ({ sent }) => {
    if (sent.id !== acceptanceTemplate.id) throw new Refusal('评价模板不存在', 'The evaluation has no template')
    // This is the shared template object itself, also read by GetSrAppraisal, so callers must not
    // change it.
    return acceptanceTemplate
  }),

  get(area, 'GetSrAppraisal', ['srId'], ({ data, sent }) =>
    data.acceptances
      .filter(({ requestId }) => requestId === sent.srId)
      .map(({ id, approved, description, answers }) => ({
        srAppraisalId: id,
        srAppraisalName: acceptanceTemplate.name,
        appraisaltempId: acceptanceTemplate.id,
        commentType: 'acceptance',
        result: approved ? '1' : '0',
        description,
        srAppraisalLines: acceptanceTemplate.lines.map(({ id: lineId, valueTypeList, ...line }, n) => ({
          ...line,
          aprsTempLineId: lineId,
          actualValue: answers[n],
          srAppraisalLists: valueTypeList.map(({ name }, k) => ({
            srAppraisalListId: `${lineId}-${k}`,
            lineSeq: k,
            name,
          })),
        })),
      })),
  ),
]
