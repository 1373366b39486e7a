/*
 * Decides which actions a request offers, by a table whose predicates read one object of facts:
 * the record, the user's roles towards it and the mode of the page. Small helpers for status,
 * reporter and passing on are combined in the table, so a rule shared by several actions stands in
 * one place. A status that no predicate names, such as CLOSED, offers nothing.
 */
import type { Action } from '../action-table'
import type { RequestRecord } from './request-record'
import type { RequestRoles } from './request-roles'

export type RequestActionName =
  | ('accept' | 'createWo' | 'reassign' | 'delete' | 'edit' | 'outsource')
  | ('close' | 'reject' | 'cancel' | 'revocation')

export interface RequestFacts extends Pick<RequestRoles, 'srCenterPeopleIsUser' | 'userIsReport' | 'showCloseBtn'> {
  request: RequestRecord
  /** The page was opened for requesters, who don't go on to the work behind a request. */
  limited: boolean
}

const is = ({ request }: RequestFacts, ...statuses: string[]) => statuses.includes(request.statusCode)
/**
 * Takes the statuses first and returns the predicate, so that a table entry can use it directly as
 * its `shown`.
 */
const reported =
  (...statuses: string[]) =>
  (facts: RequestFacts) =>
    facts.userIsReport && is(facts, ...statuses)

/**
 * An approved request that needs acceptance is held back here until it is ACCEPTED. The accept
 * action asks for the opposite flag, so accept and createWo don't appear together.
 */
const mayPassOn = (facts: RequestFacts) =>
  facts.srCenterPeopleIsUser &&
  !facts.limited &&
  (is(facts, 'ACCEPTED') || (is(facts, 'APPROVED') && !facts.request.needAcceptFlag))

export const requestActions: Action<RequestFacts, RequestActionName>[] = [
  {
    name: 'accept',
    text: 'LBL_SR_BTN_ACCEPT',
    kind: 'secondary',
    icon: 'icon-clipboard-arrow-right',
    shown: (facts) => is(facts, 'APPROVED') && facts.request.needAcceptFlag && facts.srCenterPeopleIsUser,
  },
  {
    name: 'createWo',
    text: () => ['LBL_SR_BTN_CREATE', 'LBL_WO_SINGLE'],
    kind: 'primary',
    icon: 'icon-clipboard-plus',
    shown: mayPassOn,
  },
  {
    name: 'reassign',
    text: 'LBL_WO_BTN_RQST_REARRANGE',
    icon: 'icon-human-greeting',
    shown: (facts) =>
      ['DIRECT', 'WORKFIOW'].includes(facts.request.reassignmentCode ?? '') && reported('APPROVED', 'ACCEPTED')(facts),
  },
  { name: 'cancel', text: 'LBL_CANCEL', icon: 'icon-close-thick', shown: reported('APPROVED', 'REJECTED') },
  { name: 'delete', text: 'LBL_DELETE', icon: 'icon-delete-forever', shown: reported('DRAFT', 'APPROVED', 'REJECTED') },
  { name: 'edit', text: 'LBL_WORKLOG_RESUBMIT_STH', icon: 'icon-cloud-upload', shown: reported('REJECTED') },
  {
    name: 'edit',
    // The name "edit" occurs twice with different texts. REJECTED and DRAFT exclude each other, so
    // one request gets at most one of the two.
    text: () => ['LBL_EDIT', 'LBL_SR_SINGLE'],
    icon: 'icon-file-document-edit',
    shown: reported('DRAFT'),
  },
  {
    name: 'close',
    text: 'LBL_SR_BTN_CLOSE',
    icon: 'icon-marker-check',
    // Unlike reject, this doesn't look at `limited`, so closing stays on offer on a page for
    // requesters.
    shown: (facts) => is(facts, 'APPROVED') && (facts.srCenterPeopleIsUser || facts.showCloseBtn),
  },
  {
    name: 'reject',
    text: 'LBL_SR_BTN_REJECTED',
    icon: 'icon-hand-back-left',
    shown: (facts) => facts.srCenterPeopleIsUser && !facts.limited && is(facts, 'APPROVED', 'ACCEPTED'),
  },
  {
    name: 'revocation',
    text: 'LBL_SR_WITHDRAW',
    icon: 'icon-arrow-up-left',
    shown: (facts) => !facts.limited && reported('APPROVED')(facts),
  },
  { name: 'outsource', text: '创建委外申请', shown: (facts) => facts.request.outsourceFlag && mayPassOn(facts) },
]
