/*
 * Builds the starting records of work on site, such as stays, sign-ins, costs, tools and
 * acceptances, for one company. It looks up tasks and people by name, login or number, and the
 * records refer to them by id. It also changes the company passed in: two tasks get sign-in rules,
 * one gets more participants, and a file link is added. The company's lists must therefore be
 * filled before the call, and a second call on the same company would add the participants and the
 * link again.
 */
import type { Company } from '..'
import { text } from '../texts'
import { id, words, type Calendar } from '../values'
import { seedAcceptances } from './evaluations'
import { costTypeId, hour, piece } from './forms'
import type { AppraisalRequest, Condition, Cost, Report, SignIn, Stay, Step, Tool, ToolResource } from './records'

/**
 * Ids follow the position in the list, from 1, so a row put in the middle shifts the ids after it.
 * The cast is needed because the compiler can't see that Omit plus an id makes a whole Row again.
 */
const numbered = <Row>(table: string, rows: Omit<Row, 'id'>[]) =>
  rows.map((row, n) => ({ id: id(table, n + 1), ...row }) as Row)

/**
 * Copied below for two tasks, which makes eight records: the ids run on, but seq starts at 1 again
 * for each task.
 */
const steps = [
  text('停机、断电并上锁挂牌', 'Stop, cut the power, lock and tag'),
  text('拆卸并检查磨损情况', 'Take apart and look for wear'),
  text('更换损坏部件', 'Replace damaged parts'),
  text('试运行并清理现场', 'Test run, then clear up'),
]

/**
 * For protection the third entry is a file name that must be a key of protectionSigns; for the
 * other kinds it is text, or empty where the name says enough.
 */
const conditions: [Condition['kind'], name: string, detail: string][] = [
  ['protection', text('安全帽', 'Helmet'), 'helmet.svg'],
  ['protection', text('护目镜', 'Goggles'), 'goggles.svg'],
  ['safety', text('电源已切断并上锁', 'Power is cut and locked'), ''],
  ['safety', text('管路已泄压', 'Pipes are without pressure'), ''],
  [
    'precaution',
    text('防止烫伤', 'Danger of burns'),
    text('停机后等待 15 分钟再接触壳体', 'Wait for 15 minutes before you touch the casing'),
  ],
  ['environment', text('作业照度', 'Light at work'), text('不低于 300 lx', 'At least 300 lx')],
  ['qualification', text('机修钳工（中级）', 'Fitter, second grade'), ''],
]

/**
 * The position gives the number, from T-101 to T-106. The puller must stay first, since a tool of
 * the pump task refers to tool resource 1. The last entry is an asset's number, not its id; rows
 * without one get assetId '0'.
 */
const resources: [zh: string, en: string, type: string, specification: string, centre: number, asset?: string][] = [
  ['液压拉马', 'Hydraulic Puller', 'TOOL', '10 t', 2],
  ['扭矩扳手', 'Torque Wrench', 'TOOL', '40-200 N·m', 2],
  ['激光对中仪', 'Laser Aligner', 'METER', '0.001 mm', 2],
  ['红外热像仪', 'Thermal Camera', 'METER', '-20~550 ℃', 3],
  ['绝缘电阻表', 'Insulation Tester', 'METER', '2500 V', 3],
  ['堆垛机', 'Stacker Crane', 'EQUIPMENT', 'SR-12', 1, 'A-5001'],
]

/** What the people on site have recorded so far, and what their tasks ask of them. */
export const seedOnSite = (company: Company, { at, ago }: Calendar) => {
  // These are the company's own arrays, not copies, so what is pushed to them below shows up in
  // the company.
  const { tasks, members, people, assets, fileLinks } = company
  // The whole name must match. A task renamed in its seed is not found here, and the first read of
  // one of its properties then throws.
  const named = (name: string) => tasks.find((task) => task.name === name)!
  // Takes a login such as 'clerk' or a number such as 'E0007'. An empty key would match the first
  // person without a login.
  const person = (key: string) => people.find(({ login, number }) => key === login || key === number)!.id
  // Gives the id of the first place that the person holds. For somebody in several work centres
  // the order of the members decides which one that is.
  const member = (key: string) => members.find(({ personId }) => personId === person(key))!.id

  const pump = named('一号循环水泵轴承异响')
  const seals = named('液压机更换密封件')
  const vibration = named('液压机主油泵振动偏大')
  const oilChange = named('一号螺杆空压机换油')

  // Keeps what the task already has in more and replaces only the two sign-in entries. 'PHOTO' and
  // 'SCAN' become [{ key: 'PHOTO' }, { key: 'SCAN' }].
  const askForSignIn = (task: typeof pump, woSign: string, ...methods: string[]) =>
    (task.more = { ...task.more, woSign, woSignMethods: methods.map((key) => ({ key })) })
  askForSignIn(seals, 'NECESSARY', 'PHOTO', 'POSITION', 'SAFETY')
  // The sign-ins below answer these three methods, one each.
  askForSignIn(vibration, 'ANY', 'PHOTO', 'SCAN', 'POSITION')
  // Participants are places in a work centre, so member ids go in, not person ids.
  pump.participants.push(member('E0007'), member('E0008'))

  // Common to the three sign-ins: they belong to the first start of work, seq 0, and so carry the
  // time at which the task was started.
  const signedIn = { taskId: vibration.id, personId: person('E0008'), seq: 0, createTime: vibration.actualStart }
  const signIns = numbered<SignIn>('signIns', [
    { ...signedIn, type: 'PHOTO' },
    { ...signedIn, type: 'SCAN', scanResult: 'A-1002' },
    {
      ...signedIn,
      type: 'POSITION',
      mapLocation: {
        mapLat: 28.1956,
        mapLng: 112.9625,
        description: text('岳麓区泵站路12号', '12 Pump Station Road, Yuelu'),
      },
    },
  ])
  // The sign-in photo borrows a picture that is already linked elsewhere in the company.
  const photo = fileLinks.find(({ name }) => name === 'leak.svg')!
  // The spread comes first so that the new owner and uid replace those of the copied link. It is
  // tied to signIns[0], so the PHOTO row must stay first in that list.
  fileLinks.push({ ...photo, formMark: 'SIGN_IN', pkId: signIns[0]!.id, uid: 'sign-in-photo' })

  // Both costs are booked on the pump task. Their totals are written out by hand, 2 × 25 = 50 and
  // 1.5 × 450 = 675, so a new quantity or price needs a new total.
  const cost = { woId: pump.woId, taskId: pump.id, start: at(0, '00:00'), finish: at(0, '00:00') }
  // The constant assertion keeps values like 'NONE' as literal types; widened to string they would
  // not fit the unions of AppraisalRequest. Rows spread this first and then override, as the one
  // with 'SMS' does.
  const request = { woId: oilChange.woId, writeChannel: 'NONE', publicLevel: 'PUBLIC', acceptancePass: '' } as const
  // The three acceptances form a chain by rounds: the first is submitted, the second is a draft,
  // and the third stands at WAITPREV.
  const acceptance = { ...request, commentType: 'ACCEPTANCE' } as const
  const rating = {
    ...request,
    commentType: 'SERVICE_COMMENT',
    name: words('服务满意度', 'Satisfaction'),
    rounds: 1,
  } as const

  // A started task with a member gives one stay. In progress, its end stays empty; otherwise it is
  // the actual finish or, without one, the earlier of the planned finish and ago(0). That choice
  // sorts plain strings, so both must be in a format whose text order is time order. Inside that
  // map, id is the task's id and hides the imported function.
  return {
    stays: numbered<Stay>('stays', [
      ...tasks
        .filter((task) => task.actualStart && task.memberId !== '0')
        .map(({ id, memberId, status, actualStart, actualFinish, plannedFinish }) =>
          status === 'INPRG'
            ? { taskId: id, memberId, start: actualStart, end: '' }
            : { taskId: id, memberId, start: actualStart, end: actualFinish || [plannedFinish, ago(0)].toSorted()[0]! },
        ),
      { taskId: pump.id, memberId: member('E0007'), start: ago(200), end: ago(75) },
    ]),
    signIns,
    costs: numbered<Cost>('costs', [
      {
        ...cost,
        typeId: costTypeId(1),
        serviceId: '0',
        supplierId: '0',
        unitId: piece.id,
        qty: 2,
        unitPrice: 25,
        total: 50,
        description: text('往返备件库', 'To the spares store and back'),
      },
      {
        ...cost,
        typeId: costTypeId(2),
        serviceId: id('forms', 392),
        supplierId: id('forms', 321),
        unitId: hour.id,
        qty: 1.5,
        unitPrice: 450,
        total: 675,
        description: text('吊出泵体', 'Lifting the pump out'),
      },
    ]),
    /** What has been ordered outside for a work order. */
    subCosts: [{ woId: named('冷却塔风机更换皮带').woId, amountAndTax: 2260, budgetExpenses: 2500 }],
    toolResources: numbered<ToolResource>(
      'toolResources',
      resources.map(([zh, en, type, specification, centre, asset], n) => ({
        number: `T-${101 + n}`,
        name: words(zh, en),
        type,
        specification,
        workCentreId: id('workCentres', centre),
        assetId: assets.find(({ number }) => number === asset)?.id ?? '0',
      })),
    ),
    tools: numbered<Tool>('tools', [
      {
        taskId: pump.id,
        resourceId: id('toolResources', 1),
        name: text('液压拉马', 'Hydraulic Puller'),
        type: 'TOOL',
        qty: 1,
        standard: '10 t',
        parameter: text('行程 50 mm', 'Stroke 50 mm'),
      },
      {
        taskId: pump.id,
        resourceId: '0',
        name: text('铜棒', 'Copper rod'),
        type: 'TOOL',
        qty: 2,
        standard: '',
        parameter: '',
      },
    ]),
    steps: numbered<Step>(
      'steps',
      [pump, seals].flatMap((task) =>
        steps.map((name, n) => ({ taskId: task.id, seq: n + 1, name, acValue: '' as const })),
      ),
    ),
    conditions: numbered<Condition>(
      'conditions',
      [pump, seals].flatMap((task) =>
        conditions.map(([kind, name, detail]) => ({ taskId: task.id, kind, name, detail })),
      ),
    ),
    reports: [] as Report[],
    acceptances: seedAcceptances(company),
    appraisalRequests: numbered<AppraisalRequest>('appraisalRequests', [
      {
        ...acceptance,
        name: words('班组验收', 'Crew Acceptance'),
        rounds: 1,
        status: 'SUBMITTED',
        appraiserId: person('E0007'),
        acceptancePass: 'PASS',
      },
      {
        ...acceptance,
        name: words('使用方验收', 'User Acceptance'),
        rounds: 2,
        status: 'DRAFT',
        appraiserId: person('clerk'),
        writeChannel: 'SMS',
      },
      {
        ...acceptance,
        name: words('经理验收', 'Final Acceptance'),
        rounds: 3,
        status: 'WAITPREV',
        appraiserId: person('manager'),
      },
      { ...rating, status: 'DRAFT', appraiserId: person('manager') },
      { ...rating, status: 'UNABLE', appraiserId: person('guest') },
    ]),
  }
}
