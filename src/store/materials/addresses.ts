import { openPage } from '@/runtime/pages'

const operations = '/pages/task-detail/view/task-operation'

export const openBill = (query: object) => openPage(`${operations}/materials-requisition`, query)

/** The server finds a requisition through any of the demand lines that it holds. */
export const openRequisition = (woMaterialId: string, billId?: string | null) =>
  openBill({ woMaterialId, type: 'materReqBill', billId })

export const openDemand = (query: object) => openPage(`${operations}/material-demand`, query)
