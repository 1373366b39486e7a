/*
 * Shows the evaluation questions of a work order with their answers and stores new answers. Both
 * operations meet in data.answers, keyed by order and question through answerKey, so a saved
 * answer appears the next time the order is read.
 */
import { answerKey } from '../../data/home/appraisals'
import { Refusal } from '../../envelope'
import { get, post } from '../../operation'

const area = 'tova_maint_pf'
const stars = 5

interface Answer {
  objectType: string
  objectId: string
  appraisalLineId: string
  value: string | number
}

/** The evaluation of finished work by who reported it. */
export const operations = [
  get(area, 'GetWoAppraisal', ['woId'], ({ data, sent }) => {
    const order = data.workOrders.find(({ id }) => id === sent.woId)
    if (!order || order.status === 'DRAFT') return null
    const finished = order.status === 'CLOSED'
    // A stored answer wins, even an empty one, because ?? passes over null and undefined alone.
    // The question's own given answer fills in once the order is closed; before that the value is
    // ''.
    return {
      finished,
      woAppraisalLines: data.questions.map(({ id, name, valueType, main, required, entries = [], given = '' }) => ({
        woAppraisalLinesId: id,
        lineName: name,
        valueType,
        mainFlag: !!main,
        requiredFlag: !!required,
        starMax: valueType === 'STAR' ? stars : 0,
        actualValue: data.answers.get(answerKey(order.id, id)) ?? (finished ? given : ''),
        woAppraisalLists: entries.map((entry, n) => ({ woAppraisalListId: `${id}-${n + 1}`, name: entry })),
      })),
    }
  }),

  post<Record<string, Answer>>(area, 'PostAppraisalRecordBatchSave', ({ data, sent }) => {
    const answers = Object.values(sent).filter((answer) => answer !== undefined)
    for (const { objectType, objectId, appraisalLineId } of answers) {
      const known =
        objectType === 'WO' && data.workOrders.some(({ id, status }) => id === objectId && status !== 'CLOSED')
      // The whole batch is checked before the first write, so one bad line leaves all answers as
      // they were.
      if (!known || !data.questions.some(({ id }) => id === appraisalLineId))
        throw new Refusal('评价已关闭或不存在', 'The evaluation is closed or does not exist')
    }
    // A second answer to the same question replaces the first.
    answers.forEach(({ objectId, appraisalLineId, value }) =>
      data.answers.set(answerKey(objectId, appraisalLineId), value),
    )
    return null
  }),
]
