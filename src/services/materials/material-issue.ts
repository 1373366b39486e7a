import { http } from '@/core/http'
import { saves } from '@/core/saves'

/** The batch issue of the server, which also makes the outbound bill. No page uses it so far. */
export const materialIssueService = {
  getInvaccList: (materialName: string) => http.get('/kapi/app/tova_inventory/GetInvaccList', { materialName }),

  saveOutBill: (body: unknown) => saves.post('/kapi/app/tova_maint_pf/PostWoMaterialBatchSaveAndCreateOutbill', body),

  /** The organisation that issues a site's stock by default. */
  getInvOrgIdOne: (siteId: string) =>
    http.get('/kapi/app/tova_base_data/getInvOrgIdOne', { siteId, defaultType: 'ISSUE' }),
}
