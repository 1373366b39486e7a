type Text = string | null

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
  /** The typed name of an object that the books don't know. */
  assetsName?: Text
}
