import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { AlertRecord } from '@/domain/requests/alert-record'

const area = '/kapi/app/tova_iot_platform'

export const assetAlertService = {
  /** An alert that the server doesn't know comes as an empty list. */
  getAssetAlertDetail: (id: string) => http.get<AlertRecord | [] | null>(`${area}/getAssetAlertDetail`, { id }),
  assetAlertOperation: (billId: string, operationKey: string) =>
    saves.post(`${area}/postInvokeBillOperation`, { billId, bill: 'tova_asset_alert', operationKey }),
  /** `billId` is the new request, or the task of the new work order. */
  postAssetAlertCreateBill: (id: string, type: 'SR' | 'WO') =>
    saves.post<{ billId: string } | null>(`${area}/postAssetAlertCreateBill`, { id, type }),
}
