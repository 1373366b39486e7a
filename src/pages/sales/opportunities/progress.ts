import { multilingual } from '@/core/labels'
import { opportunityBody, type Opportunity } from '@/domain/sales/opportunity'
import { wholeOpportunity } from '@/store/sales/whole-records'
import { sendChanges } from '@/store/whole-record'

/** The forms have one name for the credibility of the budget, where the server has one in each language. */
export const inOneLanguage = (record: Opportunity): Opportunity => ({
  ...record,
  budgetCredibilityName: multilingual(record.budgetCredibilityName) || undefined,
})

/** For both forms that an opportunity can be changed in. */
export const sendOpportunity = (handed: Opportunity, changed: Opportunity) =>
  sendChanges(
    { ...wholeOpportunity, post: (record) => wholeOpportunity.post(opportunityBody(inOneLanguage(record))) },
    handed.id,
    handed,
    changed,
  )
