import { text } from '../texts'
import { id } from '../values'

interface Question {
  id: string
  name: string
  valueType: 'STAR' | 'LIST' | 'TEXT'
  /** It asks about the whole, not about a detail. */
  main?: boolean
  required?: boolean
  entries?: string[]
  /** What the reporters of closed work have answered. */
  given?: string
}

export const runningStates = [
  text('正常运行', 'As it should'),
  text('带病运行', 'With a defect'),
  text('仍停机', 'Not at all'),
]

const questions: Omit<Question, 'id'>[] = [
  { name: text('总体满意度', 'Overall'), valueType: 'STAR', main: true, required: true, given: '4' },
  { name: text('响应速度', 'Speed of response'), valueType: 'STAR', required: true, given: '5' },
  { name: text('维修质量', 'Quality of the repair'), valueType: 'STAR' },
  {
    name: text('哪些方面做得好？', 'What went well?'),
    valueType: 'LIST',
    entries: [
      text('准时到达', 'On time'),
      text('态度友好', 'Friendly'),
      text('讲解清楚', 'Clearly explained'),
      text('现场整洁', 'Left tidy'),
      text('工具齐全', 'Well equipped'),
    ],
    given: '准时到达,现场整洁',
  },
  {
    name: text('设备目前的状态', 'How does the equipment run?'),
    valueType: 'LIST',
    required: true,
    entries: runningStates,
    given: runningStates[0],
  },
  { name: text('还有什么建议？', 'Anything to add?'), valueType: 'TEXT' },
]

/** What the reporter of a work order is asked when it is done. */
export const seedQuestions = (): Question[] =>
  questions.map((question, n) => ({ id: id('questions', n + 1), ...question }))

/** Answers by work order and question. */
export type Answers = Map<string, string | number>
export const answerKey = (woId: string, questionId: string) => `${woId} ${questionId}`
