import type { Data } from '../../data'
import type { WorkOrder } from '../../data/tasks/work'
import { get, post } from '../../operation'

interface Field {
  fieldLogo: string
  fieldLabel: string
  fieldValueType: 'TEXT' | 'LIST' | 'MultipleList' | 'BASIC_DATA'
  values?: string[]
  tips?: string
  fieldsVisible?: string
  /** The stages in which the field may not be changed. */
  fieldsAvailable: string
}

/** The fields that the company has added to its repairs. */
const fields: Field[] = [
  { fieldLogo: 'tova_ext_meter', fieldLabel: '运行小时数', fieldValueType: 'TEXT', fieldsAvailable: '2,3' },
  {
    fieldLogo: 'tova_ext_shift',
    fieldLabel: '报修班次',
    fieldValueType: 'LIST',
    values: ['早班', '中班', '夜班'],
    fieldsAvailable: '3',
  },
  {
    fieldLogo: 'tova_ext_finding',
    fieldLabel: '现场情况',
    fieldValueType: 'TEXT',
    tips: '到场时看到了什么',
    fieldsVisible: ',2,3,',
    fieldsAvailable: '3',
  },
  {
    fieldLogo: 'tova_ext_permits',
    fieldLabel: '作业许可',
    fieldValueType: 'MultipleList',
    values: ['动火', '登高', '受限空间', '临时用电'],
    fieldsAvailable: '3',
  },
  { fieldLogo: 'ext_project', fieldLabel: '费用归属项目', fieldValueType: 'BASIC_DATA', fieldsAvailable: '3' },
]

const projectField = { fieldKey: 'tova_ext_project', fieldName: '费用归属项目' }

/** Keeps the value of an added field; false for a field that the form lacks. */
export const keepField = (data: Data, order: WorkOrder, key: string, value: unknown) => {
  const field = fields.find(({ fieldLogo }) => fieldLogo === key)
  if (!field) return false
  const project = data.projects.find(({ id }) => id === value)
  const references = project
    ? [{ ...projectField, id: project.id, number: project.number, name: project.name.zh_CN }]
    : []
  order.more = {
    ...order.more,
    [key]: value,
    ...(field.fieldValueType === 'BASIC_DATA' && { extFieldList: references }),
  }
  return true
}

const area = 'tova_setup'

export const operations = [
  get<{ woTypeId: string; mgmtClassId: string }>(area, 'getInterfaceTempByWoType', ({ data, sent }) => ({
    fieldRowDTOList:
      data.workOrderTypes.find(({ id }) => id === sent.woTypeId)?.number === 'REPAIR'
        ? fields.map(({ values = [], ...field }) => ({
            fieldName: field.fieldLabel,
            fieldDefault: '',
            tips: '',
            fieldsVisible: ',1,2,3,',
            fieldsRequired: '',
            fieldRowValueList: values.map((lineName, n) => ({ id: String(n + 1), lineName })),
            ...field,
          }))
        : [],
  })),

  get<{ formName: string }>(area, 'GetExtFeildByFormApi', ({ sent }) =>
    sent.formName === 'tova_workorders'
      ? [{ ...projectField, baseDataType: 'tova_cost_projects', needFields: 'id,number,name' }]
      : [],
  ),

  post<{ formName: string }>(area, 'GetExtFieldFilterByFormApi', ({ sent }) =>
    sent.formName === 'tova_workorders' ? [{ fieldKey: projectField.fieldKey, filterList: ['enable EQ 1'] }] : [],
  ),
]
