import { isMapPoint, type AssetField, type MapLocation } from './asset-fields'
import type { AssetRecord } from './selection'

/** The asset that a task checks. One that is still to be created has no id. */
export type AssetParam = Partial<AssetRecord>

/** The point is the record's; its id is always the task's. */
export const mapLocationOf = (asset: AssetParam, mapLocationId: unknown): MapLocation => ({
  mapLocationId: String(mapLocationId ?? ''),
  mapLocationLat: asset.mapLocationLat ?? '',
  mapLocationLng: asset.mapLocationLng ?? '',
  mapLocationName: asset.mapLocationName ?? '',
  mapLocationDescription: asset.mapLocationDescription ?? '',
})

/**
 * What saves the asset and binds it to the task, for `assetBody` to put into its form. A new one tells which work order it
 * has come of.
 */
export const collationRequest = (
  task: { woId: string; woopId: string },
  asset: AssetParam,
  fields: readonly AssetField[],
  mapLocation: MapLocation,
) => ({
  ...(asset.id ? { id: asset.id } : { sourceWoId: task.woId }),
  woopId: task.woopId,
  diy: 1,
  assetClassId: asset.assetClassId,
  mapLocation,
  ...Object.fromEntries(fields.filter((field) => !isMapPoint(field)).map(({ fieldKey, value }) => [fieldKey, value])),
})
