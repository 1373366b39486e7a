/*
 * Describes faults as trees of choices and flattens them into rows linked by parentId. Short
 * tuples are written by hand and shared between branches; seeding walks them and makes a new node
 * for each place where a tuple occurs. Each set pairs a tree with its list of levels, and the
 * depth of a node decides the level it belongs to, so both must be changed together.
 */
import { id, words, type Words } from '../values'

export type LevelType = 'PART' | 'RISK' | 'CAUSE' | 'REMEDY'

export interface FailureLevel {
  id: string
  number: string
  name: Words
  type: LevelType
  /** Nothing may be typed in. */
  closed: boolean
  /** A saved value may be chosen again. */
  changeable: boolean
  /** Offered whatever was chosen above. */
  defaults: Words[]
}

/** The levels in which the faults of some objects are told. */
export interface FailureSet {
  id: string
  /** The assets that it is for; the set without any serves all other objects. */
  assetNumbers: string[]
  levels: FailureLevel[]
}

export interface FailureNode {
  id: string
  setId: string
  /**
   * '0' for a node at the top of its set.
   */
  parentId: string
  name: Words
  /** How often it has been chosen. */
  rate: number
}

/**
 * The Chinese names also serve as keys: seedFaults follows them from the top down, and fails when
 * a step it names is gone.
 */
type Branch = [zh: string, en: string, rate: number, below?: Branch[]]

const replace: Branch = ['更换部件', 'Replace the part', 6]
const tighten: Branch = ['紧固', 'Tighten', 4]
const clean: Branch = ['清理', 'Clean', 3]
const worn: Branch = ['磨损', 'Wear', 5, [replace]]
const aged: Branch = ['老化', 'Ageing', 3, [replace]]
const loose: Branch = ['紧固件松动', 'Loose fasteners', 2, [tighten]]
const dirty: Branch = ['异物堵塞', 'Foreign matter', 2, [clean]]
const dry: Branch = ['润滑不足', 'Lack of grease', 8, [['补充润滑脂', 'Grease', 7], replace]]

const bearing: Branch = [
  '轴承',
  'Bearing',
  12,
  [
    ['异响', 'Noise', 9, [dry, worn]],
    ['过热', 'Overheating', 4, [dry]],
    ['振动大', 'Vibration', 2, [loose, worn]],
  ],
]
const seal: Branch = ['密封件', 'Seal', 9, [['泄漏', 'Leak', 8, [aged, worn]]]]

const anyObject: Branch[] = [
  bearing,
  seal,
  ['电机', 'Motor', 7, [['无法启动', 'Does not start', 5, [['接线松脱', 'Loose wire', 3, [tighten]], aged]]]],
  ['传动带', 'Drive belt', 5, [['打滑', 'Slipping', 4, [worn, loose]]]],
  ['传感器', 'Sensor', 4, [['无信号', 'No signal', 3, [loose, dirty]]]],
  ['阀门', 'Valve', 3, [['卡涩', 'Sticking', 2, [dirty]]]],
  ['过滤器', 'Filter', 2, [['压差高', 'High pressure drop', 2, [dirty]]]],
  ['联轴器', 'Coupling', 2, [['振动大', 'Vibration', 2, [loose]]]],
  ['控制柜', 'Control cabinet', 1],
]

/**
 * One step deeper than anyObject, to match the extra system level: hydraulics, seal, leak, ageing,
 * replacement.
 */
const press: Branch[] = [
  ['液压系统', 'Hydraulics', 10, [seal, ['溢流阀', 'Relief valve', 5, [['压力不稳', 'Unsteady', 4, [dirty, worn]]]]]],
  ['滑块机构', 'Ram', 4, [bearing]],
]

const levelNames: Record<LevelType, Words> = {
  PART: words('故障部位', 'Part'),
  RISK: words('故障现象', 'Symptom'),
  CAUSE: words('故障原因', 'Cause'),
  REMEDY: words('解决方案', 'Remedy'),
}

/**
 * Id and number are left out, as they depend on the place in a set. Whatever is in `more` wins
 * over the values here.
 */
const level = (type: LevelType, more: Partial<FailureLevel> = {}) => ({
  type,
  name: levelNames[type],
  closed: false,
  changeable: true,
  defaults: [],
  ...more,
})

/**
 * Both sets share these objects, which is why seeding copies each level before giving it an id.
 */
const afterPart = [
  level('RISK'),
  level('CAUSE', { defaults: [words('原因待查', 'Not known yet')] }),
  level('REMEDY', { defaults: [words('继续观察', 'Keep watching')] }),
]

/**
 * Exactly one set must have no assetNumbers, since failureSetFor falls back to it.
 */
const sets = [
  { assetNumbers: [], levels: [level('PART'), ...afterPart], tree: anyObject },
  {
    assetNumbers: ['A-1001'],
    levels: [
      level('PART', { name: words('系统', 'System'), closed: true, changeable: false }),
      level('PART'),
      ...afterPart,
    ],
    tree: press,
  },
]

export const seedFailureSets = () => {
  const failureNodes: FailureNode[] = []
  // Goes depth first and adds a parent before its children, whose parentId needs its id. Bearing
  // becomes node 1, noise 2, lack of grease 3, and its two remedies 4 and 5. A branch without a
  // fourth element ends the descent.
  const plant = (setId: string, parentId: string, branches: Branch[]) => {
    for (const [zh, en, rate, below = []] of branches) {
      const node = { id: id('failureNodes', failureNodes.length + 1), setId, parentId, name: words(zh, en), rate }
      failureNodes.push(node)
      plant(setId, node.id, below)
    }
  }
  // Level ids leave ten places for each set: 1 to 4 for the first, 11 to 15 for the second.
  // Numbers start again at L1, so L2 is the symptom in the first set but the part in the second.
  const failureSets = sets.map(({ assetNumbers, levels, tree }, n): FailureSet => {
    const setId = id('failureSets', n + 1)
    plant(setId, '0', tree)
    return {
      id: setId,
      assetNumbers,
      levels: levels.map((each, at) => ({ ...each, id: id('failureLevels', n * 10 + at + 1), number: `L${at + 1}` })),
    }
  })
  return { failureSets, failureNodes }
}
