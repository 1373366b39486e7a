import type { Level } from '@/components/common/drill-down/useDrillDown'
import type { SearchScope } from '@/components/common/search/useSearch'
import type { LocationAssetNode } from '@/domain/objects/selection'

export type PlaceScope = 'ALL' | 'CURRENT'

/** Where a tree of places may be searched: everywhere unless it is locked, and in the level that the user has reached. */
export const placeScopes = ({ parent, name }: Level<LocationAssetNode>, keyword: string, locked = false) => {
  const scopes: SearchScope<PlaceScope>[] = []
  if (!locked) scopes.push({ value: 'ALL', label: 'LBL_SEARCH_GLOBALLY', values: { A: keyword } })
  if (locked || parent) {
    const label = parent?.typeCode === 'ASSET' ? 'LBL_SEARCH_IN_ASSET' : 'LBL_SEARCH_IN_LOCATION'
    scopes.push({ value: 'CURRENT', label, values: { A: name, B: keyword } })
  }
  return scopes
}
