/*
 * Lets a task correct its equipment: create or change the asset, detach or delete it, and add
 * lines to its bill of materials. Saving goes through saveForTask, which checks the work order,
 * runs the given save step and then links order and asset to each other. The lookups return the
 * stored records themselves, so assigning to them changes the data directly. Checks come before
 * the changes, so that a refusal leaves nothing half done.
 */
import type { Data } from '../../data'
import { addBom } from '../../data/materials/boms'
import { categories } from '../../data/objects/categories'
import type { Asset } from '../../data/objects/places'
import { nextId, words } from '../../data/values'
import { Refusal } from '../../envelope'
import { get, post, type Call } from '../../operation'
import { holds } from '../lists'
import { addAsset, asKept, checkAsset, type NewAsset } from './assets'
import { assetRecord } from './records'

const area = 'tova_assets'

type Collated = NewAsset & { id: string; woopId: string }

/**
 * Guards each change to a work order's asset. An unknown order is refused just as one with status
 * CLOSED, CANCEL or UNABLE is.
 */
const unfinishedOrder = (data: Data, woId: string | undefined) => {
  const order = data.workOrders.find(({ id }) => id === woId)
  if (!order) throw new Refusal('工作单不存在', 'The work order does not exist')
  if (['CLOSED', 'CANCEL', 'UNABLE'].includes(order.status))
    throw new Refusal('工作单已结束，不能再修改', 'The work order has ended and can no longer be changed')
  return order
}

const assetOf = (data: Data, assetId: string | undefined) => {
  const asset = data.assets.find(({ id }) => id === assetId)
  if (!asset) throw new Refusal('设备不存在', 'The equipment does not exist')
  return asset
}

/** Saves an asset and makes it that of the task. One that stands nowhere yet stands where the work is. */
const saveForTask = ({ data, user, sent }: Call<Collated>, save: () => Asset) => {
  // Must come before save: otherwise a refused order would leave a new or changed asset behind. An
  // unknown task gives no woId and ends in the same refusal as an unknown order.
  const order = unfinishedOrder(data, data.tasks.find(({ id }) => id === sent.woopId)?.woId)
  const asset = save()
  // Only an asset at location '0' is moved to the order's place. One that already has a location
  // keeps it, and the next line gives that location to the order instead.
  if (asset.locationId === '0') Object.assign(asset, { locationId: order.locationId, siteId: order.siteId })
  Object.assign(order, { assetId: asset.id, locationId: asset.locationId })
  return assetRecord(data, asset, user.language)
}

/** What a technician corrects on site: the task's asset, its category and its bill. */
export const operations = [
  get('tova_base_data', 'getAssetCategoryTree', ['activeFlag', 'parentId', 'keywords'], ({ user, sent }) =>
    categories
      .filter(({ name, parentId }) =>
        sent.keywords ? holds(name[user.language], sent.keywords) : parentId === sent.parentId,
      )
      .map(({ id, name }) => ({
        id,
        name: name[user.language],
        hasChildren: categories.some(({ parentId }) => parentId === id),
      })),
  ),

  post<Collated>(area, 'postAssetSaveOne', (call) => saveForTask(call, () => addAsset(call))),

  post<Collated>(area, 'putAssetUpdateOne', (call) =>
    saveForTask(call, () => {
      const { data, user, sent } = call
      // The names id, woopId and diy are taken out so that they do not end up in more.
      const { id, woopId, diy, assetClassId, name = '', assetModel, nameplate, mapLocation, ...more } = asKept(sent)
      const asset = assetOf(data, id)
      checkAsset(data, sent, asset)
      // A name equal to the one shown to the user keeps its other languages; a new name is set for
      // both. Fields in more that were not sent stay as they were.
      return Object.assign(asset, {
        categoryId: assetClassId,
        name: name === asset.name[user.language] ? asset.name : words(name, name),
        model: assetModel ?? asset.model,
        nameplate: nameplate ?? asset.nameplate,
        more: { ...asset.more, ...more, ...mapLocation },
      })
    }),
  ),

  get(area, 'deleteAssetApi', ['type', 'woId', 'id'], ({ data, sent }) => {
    const order = unfinishedOrder(data, sent.woId)
    // Without an id the asset stays and is only detached from the order.
    if (sent.id) {
      const asset = assetOf(data, sent.id)
      if (asset.more?.sourceWoId !== order.id)
        throw new Refusal(
          '只能删除由本工单创建的设备',
          'Only equipment that this work order has created can be deleted',
        )
      // The order itself is left out of the search because it lets go of the asset below. Another
      // order or a backup switch that names the asset would be left pointing at nothing.
      const isUsed =
        data.workOrders.some((other) => other !== order && other.assetId === asset.id) ||
        data.backupSwitches.some(({ upAssetId, downAssetId }) => [upAssetId, downAssetId].includes(asset.id))
      if (isUsed)
        throw new Refusal('设备已被其他单据引用，不能删除', 'Other records name this equipment: it cannot be deleted')
      // Found before the lists are filtered, since the lines are known only by the id of their
      // bill. Without a bill both filters compare with undefined and keep everything.
      const bom = data.boms.find(({ assetId }) => assetId === asset.id)
      data.bomLines = data.bomLines.filter(({ bomId }) => bomId !== bom?.id)
      data.boms = data.boms.filter((each) => each !== bom)
      data.assets = data.assets.filter((each) => each !== asset)
    }
    order.assetId = '0'
  }),

  post<{ assetId: string; assetBomLineList: { itemId: string; quantitys: number }[] }>(
    'tova_base_data',
    'postAssetBomSaveWithWoop',
    ({ data, sent: { assetId, assetBomLineList: added = [] } }) => {
      const asset = assetOf(data, assetId)
      if (added.some(({ itemId }) => !data.materials.some(({ id }) => id === itemId)))
        throw new Refusal('物料不存在', 'The material does not exist')
      // Written as a negation so that a missing quantity or NaN is refused too, which a test for
      // <= 0 would let through.
      if (added.some(({ quantitys }) => !(quantitys > 0)))
        throw new Refusal('数量必须大于0', 'The quantity must be more than 0')
      // The bill is created only after all lines have passed the checks, and also when no lines
      // were sent.
      const bomId = data.boms.find((bom) => bom.assetId === asset.id)?.id ?? addBom(data, asset, [])
      for (const { itemId: materialId, quantitys: quantity } of added) {
        // The id is drawn inside the loop because each pushed line changes what nextId counts on.
        // The same material sent twice gives two lines.
        const place = { id: nextId('bomLines', data.bomLines), bomId, parentId: '0' }
        data.bomLines.push({ ...place, type: 'ITEM', materialId, quantity, serialText: '', assembled: true })
      }
    },
  ),
]
