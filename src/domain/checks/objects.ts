import { hasId } from '../ids'
import type { Text } from '../texts'

/** The place or asset that a group, or an abnormal finding, is about. */
export interface CheckObject {
  locationId?: Text
  locationName?: Text
  locationMainDisplay?: Text
  locationAuxDisplay?: Text
  assetId?: Text
  assetName?: Text
  assetNumber?: Text
  assetNameplate?: Text
  assetShortName?: Text
  assetDisplayName?: Text
  assetDisplayNumber?: Text
  icon?: Text
  treeAssetDisplay?: Text
  /** The typed name of an object that the server doesn't know. */
  assetsName?: Text
}

/** Where a group's object comes from: nowhere, the task, the user's choice, a typed name. */
export type AssetsRange = 'UNABLE' | 'WO' | 'USER' | 'MANUAL'

/** What a task says of its own object. */
export interface TaskObjects {
  woopAssetId?: Text
  woopAssetName?: Text
  woopAssetNumber?: Text
  woopAssetNameplate?: Text
  woopAssetShortName?: Text
  assetDisplayName?: Text
  assetDisplayNumber?: Text
  icon?: Text
  treeAssetDisplay?: Text
  woopLocationId?: Text
  woopLocationName?: Text
  woopAssetLocationId?: Text
}

/** How the objects of a group and of its findings are chosen. */
export interface Binding {
  range: AssetsRange
  /** The task's own object, which they are about at first. */
  taskObject?: CheckObject
  /** It is an asset, and no other can be chosen. */
  lockAsset?: boolean
  /** It is a place: only what lies there can be chosen. */
  withinLocationId?: string
  /** The choice is among the members of this group of places and assets. */
  objectGroupId?: string
  /** No place can be chosen. */
  assetsOnly?: boolean
}

export const bindingOf = (range: AssetsRange | null | undefined, task: TaskObjects): Binding => {
  if (range !== 'WO') return { range: range || 'UNABLE' }
  const place = { locationId: task.woopLocationId, locationName: task.woopLocationName }
  if (hasId(task.woopAssetId)) {
    const { assetDisplayName, assetDisplayNumber, icon, treeAssetDisplay } = task
    const asset = {
      assetId: task.woopAssetId,
      assetName: task.woopAssetName,
      assetNumber: task.woopAssetNumber,
      assetNameplate: task.woopAssetNameplate,
      assetShortName: task.woopAssetShortName,
    }
    const taskObject = { ...place, ...asset, assetDisplayName, assetDisplayNumber, icon, treeAssetDisplay }
    return { range, taskObject, lockAsset: true }
  }
  if (hasId(task.woopLocationId)) return { range, taskObject: place, withinLocationId: task.woopLocationId }
  return hasId(task.woopAssetLocationId) ? { range, objectGroupId: task.woopAssetLocationId } : { range: 'USER' }
}

export const placeName = ({ locationName, locationMainDisplay, locationAuxDisplay }: CheckObject) =>
  locationName || locationMainDisplay || locationAuxDisplay || ''

export const isBound = ({ assetId, locationId }: CheckObject) => hasId(assetId) || hasId(locationId)

/** An item has at least one slot for the object of a finding. A stored place stays, whatever the task is about. */
export const startingSlots = (stored: readonly CheckObject[] | null | undefined, taskObject: CheckObject = {}) =>
  stored?.some(isBound) ? stored : [taskObject]

/** A finding names an asset once; a place may come again. */
export const holdsAsset = (slots: readonly CheckObject[], { assetId }: CheckObject) =>
  hasId(assetId) && slots.some((slot) => slot.assetId === assetId)

/** A place is named only where it stands without an asset. */
export const slotIds = (slots: readonly CheckObject[]) => {
  const assets = slots.map(({ assetId }) => assetId).filter(hasId)
  const places = slots.flatMap(({ assetId, locationId }) => (!hasId(assetId) && hasId(locationId) ? [locationId] : []))
  return {
    ...(assets.length > 0 && { assetId: assets.join() }),
    ...(places.length > 0 && { locationId: places.join() }),
  }
}

/** What a save says of the group's own object. */
export type ObjectFields = Pick<CheckObject, 'assetsName' | 'assetId' | 'locationId'>

export const objectFields = (range: AssetsRange, object: CheckObject): ObjectFields => {
  if (range === 'MANUAL') return { assetsName: object.assetsName ?? '' }
  const { assetId = null, locationId = null } = slotIds([object])
  return { assetId, locationId }
}

export const isSameObject = (range: AssetsRange, one: CheckObject, other: CheckObject) =>
  JSON.stringify(objectFields(range, one)) === JSON.stringify(objectFields(range, other))

/** A typed name is always worth a save, and so is taking a stored one away. */
export const isObjectToSave = (range: AssetsRange, object: CheckObject, stored: CheckObject) =>
  range === 'MANUAL'
    ? !!(object.assetsName || stored.assetsName)
    : (['assetId', 'locationId'] as const).some(
        (key) => (hasId(object[key]) || hasId(stored[key])) && object[key] !== stored[key],
      )
