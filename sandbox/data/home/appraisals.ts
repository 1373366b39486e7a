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

const questions: Omit<Question, 'id'>[] = [
  { name: '总体满意度', valueType: 'STAR', main: true, required: true, given: '4' },
  { name: '响应速度', valueType: 'STAR', required: true, given: '5' },
  { name: '维修质量', valueType: 'STAR' },
  {
    name: '哪些方面做得好？',
    valueType: 'LIST',
    entries: ['准时到达', '态度友好', '讲解清楚', '现场整洁', '工具齐全'],
    given: '准时到达,现场整洁',
  },
  {
    name: '设备目前的状态',
    valueType: 'LIST',
    required: true,
    entries: ['正常运行', '带病运行', '仍停机'],
    given: '正常运行',
  },
  { name: '还有什么建议？', valueType: 'TEXT' },
]

/** What the reporter of a work order is asked when it is done. */
export const seedQuestions = (): Question[] =>
  questions.map((question, n) => ({ id: id('questions', n + 1), ...question }))

/** Answers by work order and question. */
export type Answers = Map<string, string | number>
export const answerKey = (woId: string, questionId: string) => `${woId} ${questionId}`
