/*
 * Answers what hangs on one work order, matching the `woId` of the records with the `sourceId`
 * sent.
 */
import { byId } from '../../data'
import { get } from '../../operation'

const area = 'tova_maint_pf'

/** The solutions and outsourcing requests of one work order. */
export const operations = [
  get<{ sourceId: string }>(area, 'getWoSolutionList', ({ data, sent }) =>
    data.solutions.filter(({ woId }) => woId === sent.sourceId),
  ),

  get<{ sourceId: string }>(area, 'getOutsourceReqPage', ({ data, sent, user }) => {
    // `personId` is taken out of the answer; the person's name in the user's language goes into a
    // one-entry `sourceLineList` instead.
    const rows = data.outsourceRequests
      .filter(({ woId }) => woId === sent.sourceId)
      .map(({ personId, ...request }) => ({
        ...request,
        sourceLineList: [{ userName: byId(data.people, personId).name[user.language] }],
      }))
    return { data: rows, totalSize: rows.length }
  }),
]
