/*
 * Gives the two texts of a choice; without a person's id, the name is a fixed text.
 */
import type { CenterPeopleSelection } from '@/domain/people/centres'

export const nameOf = (person: CenterPeopleSelection) =>
  person.workCenterPeopleId ? person.workCenterPeopleName : '具体人员待定'

export const centreAndTrade = ({ workCenterName, craftName }: CenterPeopleSelection) =>
  [workCenterName, craftName].filter(Boolean).join(' ')
