import { computed, shallowRef, watch } from 'vue'
import { told } from '@/core/http'
import { reading, sending, sendOwnChanges } from '@/core/writes'
import { hasId } from '@/domain/ids'
import type { AssetBom } from '@/domain/materials/bom'
import {
  assetBody,
  formFields,
  lacksRequired,
  noMapLocation,
  type AssetField,
  type AssetFieldRow,
} from '@/domain/objects/asset-fields'
import { collationRequest, mapLocationOf, type AssetParam } from '@/domain/objects/collation'
import { getAssetBomDetailOne } from '@/services/materials/bom'
import { getAssetDetailOne, getInterfaceTempToAssetsFormApi } from '@/services/objects/assets'
import { postAssetSaveOne, putAssetUpdateOne } from '@/services/objects/collation'
import { useOpenerTask } from '@/store/tasks/task-session'

/** The page's own copy of the task's asset, with its category's fields and its bill. */
export const useCollation = () => {
  const task = useOpenerTask()
  const state = shallowRef<'loading' | 'ready' | 'failed'>('loading')
  const assetParam = shallowRef<AssetParam>({})
  /** The same as the server has it: without another category that the user has chosen. */
  let stored: AssetParam = {}
  const mapLocation = shallowRef(noMapLocation)
  const extendedFields = shallowRef<readonly AssetField[]>([])
  /** Nothing may be saved while the category's fields are not there. */
  const fieldsState = shallowRef<'loading' | 'ready' | 'failed'>('ready')
  const assetBomData = shallowRef<AssetBom | null>(null)
  /** The bill lacks what the server has taken last. */
  const billIsOld = shallowRef(false)

  const pointOf = (asset: AssetParam) => mapLocationOf(asset, task.taskDetailData.woopAssetMapLocationId)
  const take = (asset: AssetParam) => {
    assetParam.value = stored = asset
    mapLocation.value = pointOf(asset)
  }

  const filled = (template: readonly AssetFieldRow[], asset: AssetParam, point = pointOf(asset)) =>
    formFields(template, asset, { mapLocation: point })
  /** What the form would send of an asset that the user has not changed. */
  const untouched = (asset: AssetParam) =>
    collationRequest(task.taskDetailData, asset, filled(extendedFields.value, asset), pointOf(asset))

  const getExtendedFields = async () => {
    const { assetClassId } = assetParam.value
    extendedFields.value = []
    fieldsState.value = hasId(assetClassId) ? 'loading' : 'ready'
    if (!hasId(assetClassId)) return
    const came = await getInterfaceTempToAssetsFormApi(assetClassId).catch(told)
    if (assetClassId !== assetParam.value.assetClassId) return
    extendedFields.value = filled(came?.data?.fieldRowDTOList ?? [], assetParam.value, mapLocation.value)
    fieldsState.value = came ? 'ready' : 'failed'
  }

  /** Fills the form as the record is stored. */
  const refill = (asset: AssetParam) => {
    const { assetClassId } = assetParam.value
    take(asset)
    if (asset.assetClassId === assetClassId) extendedFields.value = filled(extendedFields.value, asset)
    else void getExtendedFields()
  }

  const getAssetBom = async () => {
    assetBomData.value = (await getAssetBomDetailOne({ assetId: assetParam.value.id })).data ?? null
    billIsOld.value = false
  }

  /** Follows a save, which stands whatever becomes of this. */
  const readBillAgain = async () => {
    billIsOld.value = !(await getAssetBom().then(() => true, told))
  }

  /** Undefined where the server knows no such asset. */
  const readAsset = async (id: string) => (await getAssetDetailOne({ id, diy: 1 })).data || undefined

  /** Takes the place of the asset that showed before. Its fields and its bill follow. */
  const show = (asset: AssetParam) => {
    take(asset)
    return Promise.all([getExtendedFields(), getAssetBom()])
  }

  const load = async () => {
    const { woopAssetId } = task.taskDetailData
    state.value = 'loading'
    take({})
    const read = async () => {
      const asset = await readAsset(woopAssetId ?? '')
      return asset && show(asset)
    }
    state.value = !hasId(woopAssetId) || (await read().catch(told)) ? 'ready' : 'failed'
  }
  watch(
    () => task.state === 'ready',
    (ready) => ready && load(),
    { immediate: true },
  )

  /**
   * After a save without an answer: the task may have another asset by now, or this one a longer bill. What the user has
   * chosen for it meanwhile stays.
   */
  const readAgain = async () => {
    const before = assetParam.value
    if (!(await task.ready()) || assetParam.value !== before) return
    const { woopAssetId } = task.taskDetailData
    if (hasId(woopAssetId) && woopAssetId === assetParam.value.id) await readBillAgain()
    else await load()
  }

  const reloadFields = () => reading(getExtendedFields).catch(told)

  return {
    task,
    state,
    assetParam,
    mapLocation,
    extendedFields,
    fieldsState,
    assetBomData,
    complete: computed(() => hasId(assetParam.value.assetClassId) && !lacksRequired(extendedFields.value)),
    load,
    readAgain,
    readAsset,
    show,
    billIsOld,
    readBillAgain,
    reloadFields,

    /** Takes back what the user has not saved. */
    undo: () => refill(stored),

    /** All values start again from the record or from their defaults. */
    setCategory({ id, name }: { id: string; name: string }) {
      assetParam.value = { ...assetParam.value, assetClassId: id, assetClassName: name }
      return reloadFields()
    },

    async save() {
      const { id } = assetParam.value
      const mine = collationRequest(task.taskDetailData, assetParam.value, extendedFields.value, mapLocation.value)
      let now: AssetParam = {}
      const read = async () => {
        const asset = await readAsset(id!)
        return asset && untouched((now = asset))
      }
      const send = (body: object) => (id ? putAssetUpdateOne : postAssetSaveOne)(assetBody(body, now))
      const { data } = await sending(() =>
        id ? sendOwnChanges({ seen: untouched(stored), mine, source: stored }, read, send) : send(mine),
      )
      if (!data) return
      refill(data)
      if (data.id) void readBillAgain()
    },
  }
}
