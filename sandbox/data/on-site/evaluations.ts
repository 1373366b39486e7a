import type { Company } from '..'
import { id } from '../values'

/** What who asked for work is asked at its acceptance. */
export const acceptanceTemplate = {
  id: id('appraisalTemplates', 1),
  name: '维修验收单',
  lines: [
    { lineName: '设备状态', valueType: 'LIST', requiredFlag: true, entries: ['正常运行', '带病运行', '仍停机'] },
    { lineName: '维修质量', valueType: 'STAR', requiredFlag: true },
    { lineName: '现场清理', valueType: 'STAR' },
    { lineName: '验收意见', valueType: 'TEXT' },
  ].map(({ entries = [], ...line }, n) => ({
    ...line,
    id: id('appraisalTemplateLines', n + 1),
    starMax: 5,
    valueTypeList: entries.map((name) => ({ name })),
  })),
}

/** The acceptances that requesters have given, each with an answer for every line of the template. */
export const seedAcceptances = ({ requests }: Company) => [
  {
    id: id('acceptances', 1),
    requestId: requests.find(({ name }) => name === '回火炉温度记录缺失')!.id,
    approved: false,
    description: '平台护栏高度不足',
    answers: ['带病运行', 2, 2, '请整改后重新验收'],
  },
]
