import { byId } from '../../data'
import { Refusal } from '../../envelope'
import { post, type Call } from '../../operation'
import { area } from './task'

const notify = ({ data, sent }: Call<{ appraisalResultsId: string }>) => {
  const request = data.appraisalRequests.find(({ id }) => id === sent.appraisalResultsId)
  if (request?.status !== 'DRAFT') throw new Refusal('该评价无需通知')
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
]
