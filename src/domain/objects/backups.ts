import { compareIds } from '../ids'
import type { Text } from '../texts'

/** An asset that can stand in for another. */
export interface BackupAssetCandidate {
  id: string
  assetId: string
  assetNumber?: Text
  assetName?: Text
  locationId?: Text
  locationName?: Text
}

/** By place, and there as they came; `flag` marks the first of each place. */
export const backupsByPlace = (rows: readonly BackupAssetCandidate[]) =>
  [...rows]
    .sort((one, other) => compareIds(String(one.locationId ?? ''), String(other.locationId ?? '')))
    .map((row, at, all) => ({ ...row, flag: !at || all[at - 1]!.locationId !== row.locationId }))
