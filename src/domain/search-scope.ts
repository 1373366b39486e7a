import { hasRights, type RightsHolder } from './rights'

/** Sales records by the flags of the search page, each with the module whose rights decide. */
const salesRecords = {
  searchLead: 'LEADS',
  searchOpportunity: 'OPPORTUNITY',
  searchContact: 'CONTACTS',
  searchAction: 'MARKETING',
  searchAccount: 'ACCOUNTS',
}

/** What the search page looks through: the sales records only where the edition has them and the user may see them. */
export const searchScope = (user: RightsHolder | undefined, salesEdition: boolean): Record<string, boolean> => ({
  searchAsset: true,
  searchLocation: true,
  searchMaterial: true,
  searchTask: true,
  ...Object.fromEntries(
    Object.entries(salesRecords).map(([flag, code]) => [flag, salesEdition && hasRights(user, code, 'view')]),
  ),
})
