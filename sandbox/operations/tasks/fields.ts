/*
 * Holds the table of extra fields on a repair and serves both sides of it.
 * getInterfaceTempByWoType turns the table into the form that a client draws, and keepField stores
 * what was entered, accepting a key only if the table has it. Values live in the order's more
 * object under their own key, so a new field needs nothing but a new entry in the table.
 */
import type { Data } from '../../data'
import type { WorkOrder } from '../../data/tasks/work'
import { text } from '../../data/texts'
import { get, post } from '../../operation'

/**
 * The optional members may be left out because the form handler fills in defaults for them.
 */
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
  {
    fieldLogo: 'tova_ext_meter',
    fieldLabel: text('运行小时数', 'Hours run'),
    fieldValueType: 'TEXT',
    fieldsAvailable: '2,3',
  },
  {
    fieldLogo: 'tova_ext_shift',
    fieldLabel: text('报修班次', 'Shift that reports it'),
    fieldValueType: 'LIST',
    values: [text('早班', 'Early shift'), text('中班', 'Late shift'), text('夜班', 'Night shift')],
    fieldsAvailable: '3',
  },
  {
    fieldLogo: 'tova_ext_finding',
    fieldLabel: text('现场情况', 'On arrival'),
    fieldValueType: 'TEXT',
    tips: text('到场时看到了什么', 'What was there to see?'),
    fieldsVisible: ',2,3,',
    fieldsAvailable: '3',
  },
  {
    fieldLogo: 'tova_ext_permits',
    fieldLabel: text('作业许可', 'Permits to work'),
    fieldValueType: 'MultipleList',
    values: [
      text('动火', 'Hot work'),
      text('登高', 'Heights'),
      text('受限空间', 'Confined space'),
      text('临时用电', 'Temporary power'),
    ],
    fieldsAvailable: '3',
  },
  {
    fieldLogo: 'ext_project',
    fieldLabel: text('费用归属项目', 'Project that pays'),
    fieldValueType: 'BASIC_DATA',
    fieldsAvailable: '3',
  },
]

/**
 * The project goes by two keys: a value is saved under the table's ext_project, while the stored
 * reference and the two form queries speak of tova_ext_project. Change one and the other must
 * still match its readers.
 */
const projectField = { fieldKey: 'tova_ext_project', fieldName: text('费用归属项目', 'Project that pays') }

/** Keeps the value of an added field; false for a field that the form lacks. */
export const keepField = (data: Data, order: WorkOrder, key: string, value: unknown) => {
  const field = fields.find(({ fieldLogo }) => fieldLogo === key)
  // PostWorkOrderUpdateApi relies on this false to refuse an unknown key; nothing has been stored
  // by then.
  if (!field) return false
  // The search runs for each kind of field, but its result counts only for BASIC_DATA.
  const project = data.projects.find(({ id }) => id === value)
  const references = project
    ? [{ ...projectField, id: project.id, number: project.number, name: project.name.zh_CN }]
    : []
  // Earlier values are copied first, so the other fields survive. Saving a text leaves
  // extFieldList as it was; saving a project replaces it, and an id that matches no project
  // empties the list while the value itself is still kept.
  order.more = {
    ...order.more,
    [key]: value,
    ...(field.fieldValueType === 'BASIC_DATA' && { extFieldList: references }),
  }
  return true
}

const area = 'tova_setup'

/**
 * In the form the field is spread last, so its own settings beat the defaults: tova_ext_finding
 * shows in ',2,3,' instead of ',1,2,3,'. Choices are numbered from 1 in table order, which makes
 * the night shift '3'; inserting a choice in the middle shifts the ids after it.
 */
export const operations = [
  get(area, 'getInterfaceTempByWoType', ['woTypeId', 'mgmtClassId'], ({ data, sent }) => ({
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

  get(area, 'GetExtFeildByFormApi', ['formName'], ({ sent }) =>
    sent.formName === 'tova_workorders'
      ? [{ ...projectField, baseDataType: 'tova_cost_projects', needFields: 'id,number,name' }]
      : [],
  ),

  post<{ formName: string }>(area, 'GetExtFieldFilterByFormApi', ({ sent }) =>
    sent.formName === 'tova_workorders' ? [{ fieldKey: projectField.fieldKey, filterList: ['enable EQ 1'] }] : [],
  ),
]
