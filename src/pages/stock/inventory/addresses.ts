/*
 * Opens a material's serial numbers or the search for materials; a missing locator or lot is sent
 * as ''.
 */
import { openPage } from '@/runtime/pages'

export interface SerialsPlace {
  storeroomId: string
  storeroomName: string
  locatorId?: string
  locatorName?: string
}

export const openSerials = (materialId: string, place: SerialsPlace, lotnum = '') => {
  const { storeroomId, storeroomName, locatorId = '', locatorName = '' } = place
  const query = { materialId, storeroomId, storeroomName, locatorId, locatorName, lotnum }
  return openPage('/pages/inventory/view/serial-numbers', query)
}

/**
 * `more` is spread last, so a `searchMaterial` in it would win.
 */
export const openMaterialSearch = (more: object) =>
  openPage('/pages/comprehensive-search/view/comprehensive-search', { searchMaterial: true, ...more })
