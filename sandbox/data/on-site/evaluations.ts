import type { Company } from '..'
import { runningStates } from '../home/appraisals'
import { text } from '../texts'
import { id } from '../values'

/** What who asked for work is asked at its acceptance. */
export const acceptanceTemplate = {
  id: id('appraisalTemplates', 1),
  name: text('维修验收单', 'Acceptance of the repair'),
  lines: [
    {
      lineName: text('设备状态', 'State of the equipment'),
      valueType: 'LIST',
      requiredFlag: true,
      entries: runningStates,
    },
    { lineName: text('维修质量', 'Quality of the repair'), valueType: 'STAR', requiredFlag: true },
    { lineName: text('现场清理', 'Tidiness'), valueType: 'STAR' },
    { lineName: text('验收意见', 'Remarks'), valueType: 'TEXT' },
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
    description: text('平台护栏高度不足', "The platform's railing is too low"),
    answers: [runningStates[1], 2, 2, text('请整改后重新验收', 'Please mend it and have it accepted again')],
  },
]
