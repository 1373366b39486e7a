import { http } from '@/core/http'

/** What the server's map knows of a point. */
export interface Regeocode {
  formatted_address?: string | []
  addressComponent?: {
    country?: string
    province?: string
    /** An empty list for places that belong to no city. */
    city?: string | []
  }
}

/**
 * The address of a point, given as longitude, "," and latitude in GCJ-02; `radius` is how far around it a named place
 * may lie, in metres.
 */
export const getMapAMapRegeoGeo = (location: string, radius = 10, feedback?: boolean) =>
  http.get<{ regeocode?: Regeocode }>(
    '/kapi/app/tova_sales/getMapAMapRegeoGeo',
    { location, radius, extensions: 'base', batch: false, roadlevel: 1 },
    feedback,
  )

/** The places that an address may mean, the likeliest first; `location` is written as above. */
export const getGeoProxy = (address: string) =>
  http.get<{ geocodes?: { location?: string }[] | null } | null>('/kapi/app/tova_basedata_ext/GetGeoProxyApi', {
    address: address.replace(/[\r\n ]/g, ''),
  })
