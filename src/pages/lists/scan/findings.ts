import { userSiteIds } from '@/components/lists/filters'
import { session } from '@/core/session'
import type { ScanCodeResult } from '@/domain/capture/scan-code'
import { handedRecord } from '@/domain/json'
import type { AssetRecord } from '@/domain/objects/selection'
import { hasRights } from '@/domain/rights'
import { choiceService } from '@/services/lists/choices'
import { getAssetDetailOne } from '@/services/objects/assets'

export type Code = Partial<ScanCodeResult>

/** A text that is no record says nothing. */
export const codeIn = (text = ''): Code => handedRecord<Code>(text) ?? {}

/** A word may be a number or a nameplate; a label that names both is looked up by both at once. */
const lookUps = ({ keyword, assetNumber, assetNameplate, asset_number, asset_nameplate }: Code) => {
  if (keyword) return [{ number: keyword }, { nameplate: keyword }]
  const [number, nameplate] =
    assetNumber || assetNameplate ? [assetNumber, assetNameplate] : [asset_number, asset_nameplate]
  return number || nameplate ? [{ number: number || undefined, nameplate: nameplate || undefined }] : []
}

/** The assets that a code stands for, each once; that of the number comes first. */
export const findAssets = async (code: Code) => {
  const answers = await Promise.all(lookUps(code).map((query) => getAssetDetailOne(query)))
  const found = answers.flatMap(({ data }) => (data?.id ? [data] : []))
  return found.filter(({ id }, at) => found.findIndex((other) => other.id === id) === at)
}

const mayCreate = async (module: string, permType: 'WO' | 'SR', siteId: AssetRecord['siteId']) =>
  hasRights(session.user(), module, 'add', 'view') &&
  !!(await choiceService.getSiteList(permType)).data?.some(({ id }) => id === siteId)

export const mayRequestAt = ({ siteId }: AssetRecord) => mayCreate('SR', 'SR', siteId)

/** Work is ordered only at the sites of the user's own work centres. */
export const mayOrderAt = async ({ siteId }: AssetRecord) =>
  userSiteIds().includes(String(siteId)) && mayCreate('WO_MAINT', 'WO', siteId)

/** What a creation form begins with, whose object stays this asset. */
export const sourceDataOf = (asset: AssetRecord) => ({
  createWoParam: {
    siteId: asset.siteId,
    siteName: asset.siteName,
    locationId: asset.locationId,
    locationName: asset.locationName,
    locationMainDisplay: asset.locationMainDisplay,
    locationAuxDisplay: asset.locationAuxDisplay,
    assetId: asset.id,
    assetName: asset.name,
    assetTitle: asset.title,
    assetNumber: asset.number,
    assetNameplate: asset.nameplate,
    treeAssetDisplay: asset.treeAssetDisplay,
    managementClassId: asset.managementClassId,
    managementClassName: asset.managementClassName,
  },
  createMode: 'SCAN',
})
