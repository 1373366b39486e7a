import { text } from '../texts'
import { id } from '../values'
import { faultType, moveType, requestRules, serviceType } from './request-types'

const usual = {
  asset_config: 'NOT_REQUIRED',
  location_config: 'NOT_REQUIRED',
  addressConfig: 'NOT_REQUIRED',
  professionalConfig: 'INVISIBLE',
  failure_required: '0',
  isFailure: false,
  appointment: true,
  warrenty_source: 'INVISIBLE',
  warrenty_config: 'EMPTY',
  workcenter_ctl: 'NO_CONTROL',
  descDefaultText: '',
  priorityId: id('priorities', 3),
}

const byType: Record<string, object> = {
  [faultType]: { failure_required: '1', isFailure: true, appointment: false, warrenty_source: 'ASSET' },
  [serviceType]: { addressConfig: 'INVISIBLE', professionalConfig: 'REQUIRED_ITEMS', stockMax: 2 },
  [moveType]: {
    asset_config: 'REQUIRED',
    addressConfig: 'REQUIRED',
    professionalConfig: 'REQUIRED',
    warrenty_source: 'LOCKED',
    descDefaultText: text('迁往：', 'New place:'),
    // At the first plant a move can only become an installation.
    srSite: [{ siteId: id('sites', 1), woType: [{ id: id('workOrderTypes', 4) }] }],
  },
}

/** What the creation form shows and asks for under a type of request. */
export const requestFormRules = (typeId: string) => ({ ...usual, ...requestRules[typeId], ...byType[typeId] })
