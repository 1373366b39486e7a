/*
 * Gives the fixed values of sales records their wording in Chinese and English, under keys that
 * join a table and a field.
 */
import { words, type Words } from '../values'

export const choices: Record<string, Record<string, Words>> = {
  'tova_opportunities//tova_budget_credibility': {
    HIGH: words('高', 'High'),
    MID: words('中', 'Medium'),
    LOW: words('低', 'Low'),
  },
  'tova_opportunities//tova_bd_customer_type': {
    EXISTED: words('存量客户', 'Existing customer'),
    NEW: words('新客户', 'New customer'),
  },
  'tova_leads//tova_business_class': { SALES: words('销售', 'Sales'), SERVICE: words('服务', 'Service') },
}
