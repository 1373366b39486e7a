import { hasId } from '../ids'
import type { Text } from '../texts'
import type { Texts } from './texts'

/** The entries of the lists inside leads and opportunities. */
export interface ProductLine {
  productId: string
  productName?: Text
}

export type SalesMember = Texts<
  | 'userId'
  /** In place of `userId` in the rows of some lists. */
  | 'saleUserId'
  | 'userName'
  | 'departmentId'
  | 'departmentName'
  | 'position'
  | 'phone'
  | 'email'
  /** Since when the member belongs to the team. */
  | 'firstTime'
  | 'roleId'
  | 'roleName'
>

export const isComplete = ({ roleId, firstTime }: SalesMember) => hasId(roleId) && !!firstTime

export const isSameMember = (one: SalesMember, other: SalesMember) =>
  (['userId', 'roleId', 'firstTime'] as const).every((member) => (one[member] || '') === (other[member] || ''))

/** The same entries in whatever order. One that has no id yet is like no other. */
export const sameEntries = <Key extends string>(one: readonly Texts<Key>[], other: readonly Texts<Key>[], key: Key) => {
  const ids = (entries: readonly Texts<Key>[]) => entries.map((entry) => entry[key]).sort()
  const [ours, theirs] = [ids(one), ids(other)]
  return ours.length === theirs.length && ours.every((id, at) => hasId(id) && id === theirs[at])
}

type Flagged<Flag extends string> = Partial<Record<Flag, boolean>>

/** Exactly one entry is main: the one named, else the first that is, else the first. */
export const withOneMain = <Flag extends string, Entry extends Flagged<Flag>>(
  entries: readonly Entry[],
  flag: Flag,
  main = entries.find((entry) => entry[flag]) ?? entries[0],
): Entry[] => entries.map((entry) => ({ ...entry, [flag]: entry === main }))

type ContactEntry<Key extends string> = Texts<Key> & Texts<'contactsManName' | 'contactsPhone'>

/** One that is not saved yet has no id to be known by. */
const nameAndPhone = ({ contactsManName, contactsPhone }: Texts<'contactsManName' | 'contactsPhone'>) =>
  JSON.stringify([contactsManName || '', contactsPhone || ''])

/** A picker's answer in a form: contacts that the form had stay as they were, and so does a main one among them. */
export const mergedContacts = <
  Key extends string,
  Flag extends string,
  Entry extends ContactEntry<Key> & Flagged<Flag>,
>(
  held: readonly Entry[],
  picked: readonly Entry[],
  key: Key,
  flag: Flag,
) => {
  const identity = (contact: Entry) => (hasId(contact[key]) ? contact[key] : nameAndPhone(contact))
  const unmatched = [...held]
  const merged = picked.map((contact) => {
    const at = unmatched.findIndex((own) => identity(own) === identity(contact))
    return at < 0 ? contact : unmatched.splice(at, 1)[0]!
  })
  return withOneMain(merged, flag, merged.find((contact) => held.includes(contact) && contact[flag]) ?? merged[0])
}

/** Until a form has a list, what is typed into the form itself is its one main entry. */
export const orTyped = <Entry extends object>(entries: readonly Entry[], typed: Entry, flag: keyof Entry): Entry[] =>
  entries.length ? [...entries] : [{ ...typed, [flag]: true }]

/** An activity on the time line of a lead or an opportunity. */
export type FollowUp = Texts<'marketId' | 'marketName' | 'marketTypeName' | 'principalName' | 'createTime'>

/** Newest first; one that belongs to an opportunity and to its lead stands once. */
export const timeLineOf = (followUps: readonly FollowUp[]) => {
  const timeOf = ({ createTime }: FollowUp) => createTime?.replaceAll('/', '-') ?? ''
  return followUps
    .filter(({ marketId }, at) => followUps.findIndex((other) => other.marketId === marketId) === at)
    .sort((one, other) => timeOf(other).localeCompare(timeOf(one)))
}
