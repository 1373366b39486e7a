import { storage } from '@/runtime/storage'

/** The company's glyph for assets that have none of their own. */
export const defaultAssetIcon = () => storage.get<string>('defaultAssetIcon') || 'icon-asset'

export const assetIcon = (asset: { icon?: string | null }) => asset.icon || defaultAssetIcon()
