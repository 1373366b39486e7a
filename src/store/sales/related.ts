import { told } from '@/core/http'
import type { MarketingBus } from '@/domain/sales/activity'
import { getCustomerInfo } from '@/services/customers/customers'
import { salesService } from '@/services/sales/sales'

/** The record that a related object points to, under the name of its kind; none when it can't be read. */
export const readRelated = async ({ businessType, businessId }: MarketingBus) => {
  const data = async <Data>(answer: Promise<{ data: Data }>) => (await answer.catch(told))?.data
  if (businessType === 'tova_leads') return { lead: await data(salesService.getLeadOne(businessId)) }
  if (businessType === 'tova_opportunities')
    return { opportunity: await data(salesService.getOpportunityOne(businessId)) }
  return { account: await data(getCustomerInfo(businessId)) }
}

export type RelatedRecord = Awaited<ReturnType<typeof readRelated>>
