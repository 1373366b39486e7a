import { multilingual } from '@/core/labels'
import { opportunityBody, type Opportunity } from '@/domain/sales/opportunity'
import { wholeOpportunity } from '@/store/sales/whole-records'
import { sendChanges } from '@/store/whole-record'

/** The forms have one name for the credibility of the budget, where the server has one in each language. */
export const inOneLanguage = (record: Opportunity): Opportunity => ({
  ...record,
  budgetCredibilityName: multilingual(record.budgetCredibilityName) || undefined,
})

/** The record as the forms have it. */
const inForms: typeof wholeOpportunity = {
  ...wholeOpportunity,
  read: async (id) => {
    const record = await wholeOpportunity.read(id)
    return record && inOneLanguage(record)
  },
  post: (record) => wholeOpportunity.post(opportunityBody(record)),
}

/** For both forms that an opportunity can be changed in. */
export const sendOpportunity = (handed: Opportunity, changed: Opportunity) =>
  sendChanges(inForms, handed.id, handed, changed)
