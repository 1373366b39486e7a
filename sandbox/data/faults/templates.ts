import { id, words, type Words } from '../values'

export interface CollectionNode {
  name: Words
  below: CollectionNode[]
}

export interface CollectionField {
  code: string
  name: Words
  type: 'TREE' | 'TEXT' | 'CHOOSE' | 'BOM'
  /** The number of the level that shows it; '' below all levels. */
  level: string
  /** The roots of a tree, the options of a choice. */
  values: CollectionNode[]
}

/** While a level has a value, fields show. */
export interface CollectionRule {
  level: string
  value: Words
  codes: string[]
  required: boolean
  /** The options that stay, counted from 1; none for all. */
  options: number[]
}

/** What the company wants to know of the faults of some assets, beyond the levels. */
export interface FaultTemplate {
  id: string
  assetNumbers: string[]
  fields: CollectionField[]
  rules: CollectionRule[]
}

const node = (zh: string, en: string, ...below: CollectionNode[]): CollectionNode => ({ name: words(zh, en), below })

export const seedFaultTemplates = (): FaultTemplate[] => [
  {
    id: id('faultTemplates', 1),
    assetNumbers: ['A-2001', 'A-2002', 'A-2003', 'A-2004'],
    fields: [
      {
        code: 'extend1',
        name: words('泄漏程度', 'Size of the leak'),
        type: 'CHOOSE',
        level: 'L2',
        values: [node('渗出', 'Seeping'), node('滴漏', 'Dripping'), node('喷射', 'Spraying')],
      },
      { code: 'extend4', name: words('实测温度', 'Measured temperature'), type: 'TEXT', level: 'L2', values: [] },
      {
        code: 'failure',
        name: words('根本原因', 'Root cause'),
        type: 'TREE',
        level: '',
        values: [
          node('设备', 'Equipment', node('设计缺陷', 'Design'), node('寿命到期', 'End of life')),
          node('人员', 'People', node('操作不当', 'Misuse'), node('保养遗漏', 'Missed service')),
          node('环境', 'Environment'),
        ],
      },
      {
        code: 'duty',
        name: words('责任方', 'Responsible'),
        type: 'CHOOSE',
        level: '',
        values: [node('使用部门', 'Operations'), node('维修部门', 'Maintenance'), node('供应商', 'Supplier')],
      },
      { code: 'bom', name: words('故障节点', 'Failed nodes'), type: 'BOM', level: '', values: [] },
    ],
    rules: [
      { level: 'L2', value: words('泄漏', 'Leak'), codes: ['extend1'], required: true, options: [] },
      { level: 'L2', value: words('过热', 'Overheating'), codes: ['extend4'], required: false, options: [] },
    ],
  },
]
