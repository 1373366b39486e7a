import { hasId } from '../ids'
import type { AssetNode, AssetRow, LocationAssetNode, LocationNode, LocationRow } from '../objects/selection'

type Child = { parentId?: string | null }

/** All places and assets, as the server sends them for work without it. */
export interface LocsAndAssets {
  locationList: (LocationRow & Child)[]
  assetList: (AssetRow & Child)[]
}

export const noPlaces = (): LocsAndAssets => ({ locationList: [], assetList: [] })

/** The hierarchy in the stored lists. `lockedId` confines it to one place. */
export const placeTree = ({ locationList, assetList }: LocsAndAssets, lockedId?: string) => {
  // A picker's row reads the two lines of a place under the names that the server's tree pages give them.
  const places = locationList.map((row): LocationNode & Child => ({
    ...row,
    typeCode: 'LOCATION',
    locationAuxDisplay: row.locationMainDisplay || row.locationAuxDisplay,
    name: row.locationMainDisplay ? row.locationAuxDisplay : '',
  }))
  const assets = assetList.map((row): AssetNode & Child => ({ ...row, typeCode: 'ASSET', color: null }))

  const within = (locationId: string | undefined) => [
    ...places.filter(({ parentId }) => parentId === locationId),
    ...assets.filter((asset) => asset.locationId === locationId),
  ]

  return {
    below(parent: LocationAssetNode | undefined): LocationAssetNode[] {
      if (!parent) return places.filter(({ id, parentId }) => (lockedId ? id === lockedId : !hasId(parentId)))
      return parent.typeCode === 'ASSET' ? assets.filter(({ parentId }) => parentId === parent.id) : within(parent.id)
    },

    /** The places from the top level down to this one; none where it can't be reached from there. */
    wayTo(locationId: string | null | undefined) {
      const way: LocationNode[] = []
      for (let id = locationId; ;) {
        const place = places.find((each) => each.id === id)
        if (!place || way.includes(place)) return []
        way.unshift(place)
        if (lockedId ? id === lockedId : !hasId(place.parentId)) return way
        id = place.parentId
      }
    },

    /** Everywhere, or among what lies right in one place. */
    search: (text: string, locationId?: string): LocationAssetNode[] =>
      (locationId ? within(locationId) : [...places, ...assets]).filter((node) =>
        (node.typeCode === 'ASSET'
          ? [node.assetDisplayName, node.assetDisplayNumber]
          : [node.locationAuxDisplay, node.name]
        ).some((field) => field?.includes(text)),
      ),
  }
}
