/*
 * Turns a compact table of checklists into the standards and items that tasks are copied from. The
 * table names items in Chinese and nests them as they appear. The seeding flattens that tree into
 * one list in which an item knows its parent, and gives out ids by position. Once a list's items
 * exist, its rules are translated from names to ids. Inserting a list or an item therefore shifts
 * the ids of those after it.
 */
import type { Scenario } from '../../../src/domain/checks/groups'
import type { AssetsRange } from '../../../src/domain/checks/objects'
import { text } from '../texts'
import { id, words, type Words } from '../values'

/** An item of a standard list; `asks` holds what it asks for, under the names in which the app reads it. */
export interface StandardItem {
  id: string
  standardId: string
  /** The sub-group that holds it; "0" at the top. */
  parentId: string
  name: Words
  /**
   * CLASS marks a sub-group, which holds other items; the other types are questions to be
   * answered.
   */
  valueType: string
  required: boolean
  /** Left out of sight until a rule shows it. */
  hidden: boolean
  asks: Record<string, unknown>
}

/**
 * Compares the answer of the item lineId with a value; the seeds here use "=" alone.
 */
export interface Condition {
  lineId: string
  condition: string
  value: string
  relation: string
}

/** A request or work order that follows an answer: by itself when `when` holds, else at the technician's wish. */
export interface FollowUpRule {
  id: string
  kind: 'SR' | 'WO'
  typeId: string
  priorityId: string
  when?: Condition[]
}

/** A list of checks as the company keeps it; tasks get copies. */
export interface Standard {
  id: string
  number: string
  name: Words
  scenario: Scenario
  assetsRange: AssetsRange
  objectTitle: string
  /** May be added to a task by hand. */
  manual: boolean
  /**
   * Both show and hide hold the ids of items in this same standard.
   */
  displayRules: { when: Condition[]; show: string[]; hide: string[] }[]
  followUps: FollowUpRule[]
  files: string[]
}

/**
 * The three named keys steer the seeding and end up outside "asks" in the finished item; whatever
 * else is given passes through to the app unchanged.
 */
type Asks = Record<string, unknown> & { required?: true; hidden?: true; items?: ItemSeed[] }
type ItemSeed = [zh: string, en: string, valueType: string, asks?: Asks]
/** The Chinese name of an item, and the answer that it is compared with. */
type When = [item: string, value: string]

/**
 * The picked fields may be left out, and seedStandards then fills in its defaults, such as UNABLE
 * for the range of assets.
 */
interface StandardSeed extends Partial<Pick<Standard, 'assetsRange' | 'objectTitle' | 'manual' | 'files'>> {
  number: string
  name: Words
  scenario: Scenario
  items: ItemSeed[]
  rules?: { when: When; show?: string[]; hide?: string[] }[]
  /**
   * Without a condition the rule is left to the technician. CL-01 has both sorts: a work order at
   * will, and a request once 轴封无泄漏 is answered with N.
   */
  followUps?: [kind: 'SR' | 'WO', when?: When][]
}

/**
 * Lets the seeds write the bare word required in an item's settings.
 */
const required = true
/**
 * Null leaves a side open: range(null, 60, '℃') sets just an upper limit, and range(0.5, null,
 * 'MΩ') just a lower one.
 */
const range = (minRangeValue: number | null, maxRangeValue: number | null, variable: string) => ({
  minRangeValue,
  maxRangeValue,
  variable,
})

/** "!" marks a choice that is abnormal, "*" one that is chosen at first. */
const options = (...choices: [zh: string, en: string][]) => ({
  chooseRanges: choices.map(([zh, en]) => ({
    chooseValue: text(zh.replace(/^[!*]/, ''), en),
    chooseError: zh.startsWith('!'),
    chooseDefault: zh.startsWith('*'),
  })),
})

/**
 * Makes one item ask for several values, one for each entry: the vibration velocity is taken for
 * X, Y and Z. In that item it is combined with a range.
 */
const entries = (...checkValueList: object[]) => ({ multiSelect: true, checkValueList })

/**
 * The position of a list gives its id, so new ones belong at the end. Within a list the Chinese
 * names must differ, because rules find their items by them; 设备状态 set to 停机 shows 停机原因 and hides
 * 油温 and 主油泵.
 */
const seeds: StandardSeed[] = [
  {
    number: 'CL-01',
    name: words('水泵运行检查', 'Pump in operation'),
    scenario: 'WOOP_INPRG',
    assetsRange: 'WO',
    files: ['pump-section.svg', 'pump-manual.pdf', 'fan-start.mp4'],
    items: [
      [
        '轴封无泄漏',
        'Shaft seal is tight',
        'Y/N',
        {
          method: text('目视', 'By eye'),
          standardReference: text('每分钟不超过 3 滴', 'No more than 3 drops a minute'),
        },
      ],
      ['出口压力', 'Outlet pressure', 'NUM', range(1, 10, 'bar')],
      [
        '运转声音',
        'Running noise',
        'SINGLE',
        options(['平稳', 'Steady'], ['!轻微异响', 'A little noisy'], ['!严重异响', 'Very noisy']),
      ],
      ['其他发现', 'Other findings', 'TEXT'],
    ],
    followUps: [['WO'], ['SR', ['轴封无泄漏', 'N']]],
  },
  {
    number: 'CL-02',
    name: words('开工前安全确认', 'Safety before work'),
    scenario: 'WOOP_START',
    items: [
      ['已通知操作人员', 'Operators are informed', 'Y/N', { required }],
      ['防护用品齐全', 'Protective gear is complete', 'Y/N', { required }],
    ],
  },
  {
    number: 'CL-03',
    name: words('液压机点检', 'Press inspection'),
    scenario: 'WOOP_INPRG',
    assetsRange: 'USER',
    items: [
      ['设备状态', 'State of the press', 'SINGLE', { required, ...options(['运行', 'Running'], ['停机', 'Stopped']) }],
      ['停机原因', 'Why it stands', 'TEXT', { hidden: true }],
      [
        '液压系统',
        'Hydraulics',
        'CLASS',
        {
          items: [
            ['管路无渗漏', 'Pipes are tight', 'Y/N', { required, annex: true }],
            ['油温', 'Oil temperature', 'NUM', { ...range(null, 60, '℃'), sensorParam: true, sensorConfParam: 10 }],
            [
              '油液外观',
              'Look of the oil',
              'MUTI',
              options(['清澈', 'Clear'], ['!乳化', 'Milky'], ['无乳化', 'Not milky'], ['!有杂质', 'With particles']),
            ],
            [
              '主油泵',
              'Main pump',
              'CLASS',
              {
                items: [
                  [
                    '振动速度',
                    'Vibration velocity',
                    'NUM',
                    {
                      ...range(0.1, 7.1, 'mm/s'),
                      ...entries(
                        ...['X', 'Y', 'Z'].map((name) => ({ name, directionCode: name, parameterCode: 'SPEED' })),
                      ),
                      sensorParam: true,
                      sensorConfParam: 20,
                    },
                  ],
                ],
              },
            ],
          ],
        },
      ],
      ['安全光幕', 'Light curtains', 'Y/N', entries({ name: text('前侧', 'Front') }, { name: text('后侧', 'Rear') })],
      ['累计冲次', 'Stroke counter', 'METER', range(0, null, text('次', 'times'))],
      ['上次换油日期', 'Last oil change', 'DATE'],
      ['模具编号', 'Die number', 'TEXT', { assistInput: 'SCAN' }],
      ['废油存放位置', 'Where waste oil stands', 'TEXT', { assistInput: 'LOC' }],
    ],
    rules: [{ when: ['设备状态', '停机'], show: ['停机原因'], hide: ['油温', '主油泵'] }],
    followUps: [['SR'], ['WO'], ['WO', ['管路无渗漏', 'N']]],
  },
  {
    number: 'CL-04',
    name: words('完工清场', 'Clearing up'),
    scenario: 'WOOP_FINISH',
    items: [
      ['工具已清点', 'Tools are counted', 'Y/N', { required, defaultBool: 'Y' }],
      ['现场状况', 'State of the site', 'SINGLE', options(['*整洁', 'Tidy'], ['!需要清理', 'To be cleared'])],
    ],
  },
  {
    number: 'CL-05',
    name: words('灭火器检查', 'Fire extinguisher'),
    scenario: 'WOOP_INPRG',
    assetsRange: 'MANUAL',
    objectTitle: text('灭火器编号', 'Number of the extinguisher'),
    manual: true,
    items: [
      ['压力表在绿区', 'Gauge is in the green', 'Y/N', { required }],
      ['有效期至', 'Good until', 'DATE'],
    ],
  },
  {
    number: 'CL-06',
    name: words('电机检查', 'Motor'),
    scenario: 'WOOP_INPRG',
    assetsRange: 'USER',
    manual: true,
    items: [
      ['接线盒完好', 'Terminal box is sound', 'Y/N'],
      ['绝缘电阻', 'Insulation resistance', 'NUM', range(0.5, null, 'MΩ')],
    ],
  },
  {
    number: 'CL-07',
    name: words('泵组巡检', 'Pump set round'),
    scenario: 'WOOP_INPRG',
    assetsRange: 'WO',
    manual: true,
    items: [
      ['地脚螺栓紧固', 'Foot bolts are tight', 'Y/N', { required }],
      ['轴承温度', 'Bearing temperature', 'NUM', range(null, 75, '℃')],
    ],
  },
  {
    number: 'CL-08',
    name: words('泵房环境', 'Pump room'),
    scenario: 'WOOP_INPRG',
    items: [['地面无积水', 'Floor is dry', 'Y/N']],
  },
  {
    number: 'CL-09',
    name: words('排程前确认', 'Before scheduling'),
    scenario: 'WOOP_WSCH',
    items: [['停炉时间已商定', 'Shutdown is agreed', 'Y/N']],
  },
  {
    number: 'CL-10',
    name: words('换油记录', 'Oil change'),
    scenario: 'WOOP_INPRG',
    assetsRange: 'WO',
    items: [
      ['油位正常', 'Oil level is right', 'Y/N', { required }],
      ['油管接头无渗漏', 'Couplings are tight', 'Y/N', { required }],
      ['加油量', 'Oil filled', 'NUM', range(30, 45, 'L')],
    ],
    followUps: [['SR']],
  },
]

export const seedStandards = () => {
  // Shared by the whole run, so the numbering goes on from list to list: CL-01 takes items 1 to 4,
  // CL-02 takes 5 and 6, and CL-03 begins at 7.
  const standardItems: StandardItem[] = []
  const standards = seeds.map(({ items, rules = [], followUps = [], ...seed }, n): Standard => {
    const standardId = id('standards', n + 1)
    // Walks the tree depth first. An item is pushed before its children, which keeps the next
    // number free for them: in CL-03 液压系统 is 9, its first child is 10, 主油泵 is 13 and 振动速度 below it
    // is 14.
    const add = (list: ItemSeed[], parentId: string) => {
      // The last default covers seeds without settings, such as 其他发现, which have nothing to take
      // apart.
      for (const [zh, en, valueType, { required = false, hidden = false, items = [], ...asks } = {}] of list) {
        const own = id('standardItems', standardItems.length + 1)
        standardItems.push({ id: own, standardId, parentId, name: words(zh, en), valueType, required, hidden, asks })
        add(items, own)
      }
    }
    // Has to run before the rules are translated, as idOf searches what this adds.
    add(items, '0')

    // Looks only among the items of this standard, at whatever depth they lie. A name in a rule
    // that matches no item throws here, so a typing error shows up at seeding.
    const idOf = (name: string) =>
      standardItems.find((item) => item.standardId === standardId && item.name.zh_CN === name)!.id
    const conditions = ([item, value]: When) => [{ lineId: idOf(item), condition: '=', value, relation: '' }]
    // The seed is spread over the defaults, and the translated rules come after it. Follow-up ids
    // are ten times the list's number plus the rule's place: CL-03 gets 30, 31 and 32. A list can
    // thus hold ten rules before it would run into the ids of the next. A rule without a condition
    // gets no "when" at all, rather than an empty one.
    return {
      id: standardId,
      assetsRange: 'UNABLE',
      objectTitle: '',
      manual: false,
      files: [],
      ...seed,
      displayRules: rules.map(({ when, show = [], hide = [] }) => ({
        when: conditions(when),
        show: show.map(idOf),
        hide: hide.map(idOf),
      })),
      followUps: followUps.map(([kind, when], k) => ({
        id: id('followUpRules', (n + 1) * 10 + k),
        kind,
        typeId: id(kind === 'SR' ? 'requestTypes' : 'workOrderTypes', 1),
        priorityId: id('priorities', 2),
        ...(when && { when: conditions(when) }),
      })),
    }
  })
  return { standards, standardItems }
}
