import { reactive, shallowRef } from 'vue'
import { told } from '@/core/http'
import type { CustomerExtField } from '@/domain/customers/customer'
import { getCustomerExtFields } from '@/services/customers/customers'

/** The extension fields of the customer form, read anew for each opening. There are none when that fails. */
export const useExtFields = () => {
  const fields = shallowRef<CustomerExtField[]>([])
  const failed = shallowRef(false)
  let latest: Promise<void> | undefined

  const load = () => {
    fields.value = []
    failed.value = false
    const mine: Promise<void> = getCustomerExtFields()
      .catch(told)
      .then((answer) => {
        if (mine !== latest) return
        fields.value = answer?.data ?? []
        failed.value = !answer
      })
    latest = mine
  }

  /** A check must not pass only because a required field is late. */
  const settled = () => latest

  return reactive({ fields, failed, load, settled })
}

export type ExtFields = ReturnType<typeof useExtFields>
