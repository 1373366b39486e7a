import { commonApi, rowsOf } from '@/core/base-data'
import type { PagedData } from '@/core/envelope'
import { http } from '@/core/http'
import { saves } from '@/core/saves'
import type { ContactRow } from '@/domain/customers/contact'
import type { AccountDetail, CustomerExtField } from '@/domain/customers/customer'

const area = '/kapi/app/tova_interface_config'

export const getCustomerInfo = (id: string) => http.get<AccountDetail>(`${area}/getCustomerInfo`, { id })

/** Creates a customer, or replaces the one whose id the record has; answers with the id. */
export const saveCustomerInfo = (customer: object) => saves.post<string>(`${area}/saveCustomerInfo`, customer)

export const getCustomerExtFields = () =>
  http.post<CustomerExtField[] | null>('/kapi/app/tova_setup/GetExtFeildByFormApi', {
    formName: 'tova_bd_customer_inh',
  })

export const getCustomerGroups = async () =>
  rowsOf(
    (await commonApi.getCommonDataList({ formId: 'bd_customergroup', needRes: 'id,name', page: 0, size: 999 })).data,
  )

interface ContactQuery {
  page: number
  size: number
  customId?: string
  leadId?: string
  keywords?: string
  /** "1": only contacts that the user has to do with. */
  isRelate?: '1'
}

export const getContactManPage = (query: ContactQuery) =>
  http.get<PagedData<ContactRow>>('/kapi/app/tova_sales/getContactManPage', query)
