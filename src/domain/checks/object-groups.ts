import type { CheckObject } from './objects'

export interface AssetLocGroupMember {
  id: string
  type: 'tova_assets' | 'tova_locations'
  enable?: boolean
  objectId?: string
  objectName?: string
  assetSearchPageResultDTO?: CheckObject | null
  locationMainDisplay?: string | null
  locationAuxDisplay?: string | null
  locationListResultDTO?: { id: string } | null
}

export interface RoutePoint {
  id: string
  /** Also the code that hangs at the point. */
  inspectionPointsId: string
  inspectionPointsName: string
  inspectionPointsNumber: string
  routeMust?: boolean
  routeType: string
  /** Has an `id` once someone has signed in at the point. */
  signInDetailOneResultDTO?: { id?: string | null } | null
}

/** The places and assets that one task covers, and the route that leads past them. */
export interface AssetLocGroup {
  id: string
  name?: string
  /** The points must be visited in their order. */
  lockOrder?: boolean
  assetLocDTOS?: AssetLocGroupMember[] | null
  workRouteDTOS?: RoutePoint[] | null
}
