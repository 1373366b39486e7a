import { http } from '@/core/http'
import type { Priority } from '@/domain/creation/form'
import type { FormType } from '@/domain/creation/switches'
import type { Text } from '@/domain/texts'

export interface NamedChoice {
  id: string
  name: string
}

export interface SiteChoice extends NamedChoice {
  /** People from outside may ask for work there. */
  enableExternal?: boolean
}

export const managementClassesUrl = '/kapi/app/tova_assets/getMgmtByUser'

/** What work is sorted by: sites, types, priorities, professional classes. */
export const choiceService = {
  /** The sites at which the user has the right of that kind. */
  getSiteList: (permType: 'WO' | 'SR' | 'GLOBAL') =>
    http.get<SiteChoice[] | null>('/kapi/app/tova_base_data/getSiteList', { permType }),

  /** All priorities, or those of one type of orders or requests. */
  getPriorityByType: (type: 'WO' | 'SR', billTypeId?: Text) =>
    http.get<Priority[] | null>('/kapi/app/tova_maint_pf/getPriorityByType', { type, billTypeId }),

  /** The work-order types that the planners' lists offer. */
  getListedWoTypes: (siteIds: string) =>
    http.get<NamedChoice[] | null>('/kapi/app/tova_visualization/getWorkOrderType', { siteIds }),

  getWoType: (siteIds?: Text, basicType?: string, activeFlag = true) =>
    http.get<FormType[] | null>('/kapi/app/tova_assets/getWorkOrderType', { activeFlag, siteIds, basicType }),

  getSrType: (siteIds?: Text) =>
    http.get<FormType[] | null>('/kapi/app/tova_assets/getSrType', { activeFlag: true, siteIds }),

  getMgmtByUser: () => http.get<NamedChoice[] | null>(managementClassesUrl),
}
