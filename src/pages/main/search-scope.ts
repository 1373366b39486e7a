import type { CurrentUserInfo } from '@/core/user'

/** Sales records by the flags of the search page, each with the module whose rights decide. */
const salesRecords = {
  searchLead: 'LEADS',
  searchOpportunity: 'OPPORTUNITY',
  searchContact: 'CONTACTS',
  searchAction: 'MARKETING',
  searchAccount: 'ACCOUNTS',
}

/** What the search page looks through: the sales records only where the edition has them and the user may see them. */
export const searchScope = (user: CurrentUserInfo | undefined, salesEdition: boolean) => {
  const mayView = (code: string) =>
    salesEdition && !!user?.userAccessInfo?.some(({ appCode, permission }) => appCode === code && permission?.view)
  return {
    searchAsset: true,
    searchLocation: true,
    searchMaterial: true,
    searchTask: true,
    ...Object.fromEntries(Object.entries(salesRecords).map(([flag, code]) => [flag, mayView(code)])),
  }
}
