import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { Direction, TransferApplication } from '@/domain/stock/transfers'

const area = '/kapi/app/tova_inv'

export const getTransferApplicationInfo = (inOrOut: Direction | 'all', page: number, size: number) =>
  http.get<PagedData<TransferApplication> | null>(`${area}/getTransferApplicationInfo`, {
    inOrOut,
    page,
    size,
    orderBys: 'createTime desc',
  })

/** Applies for a transfer, or cancels one. */
export const postTransferApplicationSaveUpdate = (request: {
  id: string
  cancel: boolean
  transferApplicationLineDTOList: object[]
}) => saves.post(`${area}/postTransferApplicationSaveUpdate`, request)

/** Confirms that the stock has arrived. */
export const pushInvTransferReq = (id: string) => saves.post(`${area}/PushInvTransferReq`, { id })
