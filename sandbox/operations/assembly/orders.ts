/*
 * Lists, creates, closes and deletes assembly orders, which are work orders with the `assembly`
 * flag. Creating resolves or makes the asset, gives it a bill if it has none, and adds one order
 * with one task. Closing and deleting go through `plannedOrder`, which builds on `openOrder`; the
 * latter also guards the installing of nodes. An asset can have only one running assembly order at
 * a time.
 */
import { byId, type Data } from '../../data'
import { addBom, toAssemble } from '../../data/materials/boms'
import type { Asset } from '../../data/objects/places'
import { endedStatuses } from '../../data/statuses'
import type { WorkOrder } from '../../data/tasks/work'
import { text } from '../../data/texts'
import { clock, id, nextId } from '../../data/values'
import { Refusal } from '../../envelope'
import { post, type Call } from '../../operation'
import { dropOrder } from '../creation/orders'
import { sorted, type Paged } from '../lists'
import { shownPage } from '../lists/narrowing'
import { nextNumber } from '../numbering'
import { orderRow } from '../rows'
import { named, type Naming } from './naming'

const area = 'tova_maint_pf'

interface Creation extends Naming {
  assetId: string
  workcenterId: string
  workcenterPeopleId: string
  siteId: string
}

const isRunning = ({ status }: WorkOrder) => !endedStatuses.includes(status)

/** An assembly order that can still be changed. */
export const openOrder = (data: Data, woId: string | undefined) => {
  // The flag is part of the search, so the id of an ordinary work order is refused as not
  // existing.
  const order = data.workOrders.find(({ id, assembly }) => assembly && id === woId)
  if (!order) throw new Refusal('工作单不存在', 'The work order does not exist')
  if (!isRunning(order))
    throw new Refusal('工单已结束，不能再修改', 'The work order has ended and can no longer be changed')
  return order
}

/**
 * Refuses a missing or ended order before it looks at the caller's role. Since deleting uses it
 * too, an order that has been closed can no longer be deleted.
 */
const plannedOrder = ({ data, user, sent }: Call<{ woId: string }>) => {
  const order = openOrder(data, sent.woId)
  // Being a planner somewhere is not enough: it must be in the work centre of this order.
  const plans = data.members.some(
    ({ personId, workCentreId, planner }) => planner && personId === user.id && workCentreId === order.workCentreId,
  )
  if (!plans)
    throw new Refusal(
      '只有工作中心的计划员可以结束或删除工单',
      "Only the work centre's planners may close or delete work orders",
    )
  return order
}

/** A material becomes an asset when somebody begins to assemble it; a serial number does so only once. */
const assetToBuild = ({ data, sent }: Call<Creation>): Asset => {
  // An `assetId` sent decides alone, and the other codes are then not looked at. If it is unknown,
  // nothing is set and the call ends in the refusal below.
  const { asset, material, serial }: ReturnType<typeof named> = sent.assetId
    ? { asset: data.assets.find(({ id }) => id === sent.assetId) }
    : named(data, sent)
  // A serial number that was built before leads back to its asset. A material without a serial
  // number has no such link and gives a new asset each time.
  const known = asset ?? (serial ? data.assets.find(({ more }) => more?.serialNumber === serial) : undefined)
  if (known) return known
  if (!material) throw new Refusal('未找到对应的设备或物料', 'No equipment or material fits')
  // The number and the nameplate come from the count after adding: with 20 assets n is 21, which
  // gives A-9021 and CB-A-0021.
  const n = data.assets.length + 1
  const made: Asset = {
    id: nextId('assets', data.assets),
    number: `A-${9000 + n}`,
    nameplate: `CB-A-${String(n).padStart(4, '0')}`,
    name: material.name,
    parentId: '0',
    locationId: '0',
    siteId: sent.siteId ?? data.sites[0]!.id,
    classId: id('classes', 1),
    icon: 'engine',
    model: material.model,
    more: { serialNumber: serial ?? '' },
  }
  data.assets.push(made)
  return made
}

/**
 * The keys are the values that `orderField` may have; each gives the text to sort by.
 */
const columns: Record<string, (order: WorkOrder) => string> = {
  name: ({ name }) => name,
  billno: ({ number }) => number,
  createtime: ({ createdAt }) => createdAt,
}

/** Assembly orders: listed, created, ended and deleted. */
export const operations = [
  post<Paged & { woStatusList: string[]; orderField: string; orderDirection: string }>(
    area,
    'getGoingAssembleWorkPage',
    ({ data, user, sent }) => {
      // The filter knows two states only: a running order counts as INPRG and an ended one as
      // CLOSED, whatever its exact status, which the row still shows. Without a status list no
      // order is returned.
      const orders = data.workOrders.filter(
        (order) => order.assembly && sent.woStatusList?.includes(isRunning(order) ? 'INPRG' : 'CLOSED'),
      )
      return shownPage(sorted(orders, columns[sent.orderField ?? 'name']!, sent.orderDirection), sent, (order) => ({
        ...orderRow(data, order, user),
        status: order.status,
        modifyTime: order.createdAt,
      }))
    },
  ),

  post<Creation>(area, 'PutAssemblyWorkOrderApi', (call) => {
    const { data, user, sent, world } = call
    // The membership must be the caller's own, so nobody can open an order in another person's
    // place.
    const member = data.members.find(({ id, personId }) => id === sent.workcenterPeopleId && personId === user.id)
    if (!member || !user.rights.WO_ASSEMBLE?.add)
      throw new Refusal('没有创建装配工单的权限', 'You have no right to create installation orders')
    // May add an asset to the data, so it has to come after the check of rights. The refusal below
    // can hit only an asset that was known before, as a new one has no orders yet.
    const asset = assetToBuild(call)
    const running = data.workOrders.find((each) => each.assembly && each.assetId === asset.id && isRunning(each))
    if (running)
      throw new Refusal(
        `该设备已有处理中的装配工单 ${running.number}`,
        `Installation order ${running.number} is at work on this equipment already`,
      )
    // An asset that has a bill keeps it, along with what is already installed; a second bill would
    // not be found, since lookups take the first.
    if (!data.boms.some(({ assetId }) => assetId === asset.id)) addBom(data, asset, toAssemble)

    const now = clock(world.now())
    // Shared by the order and its task, so that both start with the same name, status, member and
    // plan. The finish is the end of the same day: `slice(0, 10)` keeps the date, and an order
    // begun at 08:30 is planned to finish at 23:59.
    const work = {
      name: text(`${asset.name.zh_CN}装配`, `Assembly of ${asset.name.en_US}`),
      status: 'INPRG' as const,
      workCentreId: member.workCentreId,
      memberId: member.id,
      plannedStart: now,
      plannedFinish: `${now.slice(0, 10)} 23:59:00`,
    }
    // Taken before the order is added, because the task and the answer need the same id.
    const woId = nextId('workOrders', data.workOrders)
    data.workOrders.push({
      ...work,
      id: woId,
      number: nextNumber(data.workOrders),
      description: '',
      typeId: data.workOrderTypes.find(({ number }) => number === 'INSTALL')!.id,
      priorityId: id('priorities', 3),
      classId: asset.classId,
      activityId: '0',
      projectTaskId: '0',
      siteId: byId(data.workCentres, member.workCentreId).siteId,
      locationId: asset.locationId,
      assetId: asset.id,
      reporterId: user.id,
      createdAt: now,
      scheduling: 'ASAP',
      needShut: false,
      downtimeStart: '',
      downtimeFinish: '',
      materialStatus: '',
      appraisalId: '0',
      assembly: true,
    })
    // The order's single task starts at once. Installed lines refer to it by its id, which they
    // find through `woId`.
    data.tasks.push({
      ...work,
      id: nextId('tasks', data.tasks),
      number: '10',
      woId,
      participants: [],
      assignMethod: 'SELF',
      actualStart: now,
      actualFinish: '',
    })
    return { woId }
  }),

  post<{ woId: string }>(area, 'UpdateAssetBomTypeOApi', (call) => {
    const order = plannedOrder(call)
    order.status = 'CLOSED'
    // The tasks are closed with the order, so none stays in progress under an order that has
    // ended.
    for (const task of call.data.tasks.filter(({ woId }) => woId === order.id)) {
      Object.assign(task, { status: 'CLOSED', actualFinish: clock(call.world.now()) })
    }
  }),

  post<{ woId: string }>(area, 'postWoDeleteApi', (call) => {
    const { data, user } = call
    const order = plannedOrder(call)
    // Deleting needs both: the planner's role, checked just before, and the right to delete.
    if (!user.rights.WO_ASSEMBLE?.delete)
      throw new Refusal('没有删除装配工单的权限', 'You have no right to delete installation orders')
    dropOrder(data, order.id)
  }),
]
