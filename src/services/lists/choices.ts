import { http } from '@/core/http'

export interface NamedChoice {
  id: string
  name: string
}

export interface SiteChoice extends NamedChoice {
  /** People from outside may ask for work there. */
  enableExternal?: boolean
}

export interface PriorityChoice extends NamedChoice {
  bgColor?: string | null
}

/** What work is sorted by: sites, types, priorities. */
export const choiceService = {
  /** The sites at which the user has the right of that kind. */
  getSiteList: (permType: 'WO' | 'SR' | 'GLOBAL') =>
    http.get<SiteChoice[] | null>('/kapi/app/tova_base_data/getSiteList', { permType }),

  getPriorityByType: (type: 'WO' | 'SR') =>
    http.get<PriorityChoice[] | null>('/kapi/app/tova_maint_pf/getPriorityByType', { type }),

  /** The work-order types that the planners' lists offer. */
  getListedWoTypes: (siteIds: string) =>
    http.get<NamedChoice[] | null>('/kapi/app/tova_visualization/getWorkOrderType', { siteIds }),

  getActiveWoTypes: (siteIds: string) =>
    http.get<NamedChoice[] | null>('/kapi/app/tova_assets/getWorkOrderType', { activeFlag: true, siteIds }),

  getSrType: (siteIds?: string) =>
    http.get<NamedChoice[] | null>('/kapi/app/tova_assets/getSrType', { activeFlag: true, siteIds }),
}
