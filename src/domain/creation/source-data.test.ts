/*
 * Runs one sample task through `relatedRequest` and `editRequest` and checks what reaches the
 * creation form. The table looks only at which members arrive; the last test also compares their
 * values.
 */
import { expect, test } from 'vitest'
import { editRequest, relatedRequest, type TargetType } from './source-data'

/**
 * The "&" in the description matters: editing has to cut the text there.
 */
const task = {
  taskDetailData: {
    woId: '1',
    woopId: '2',
    woopStatusCode: 'INPRG',
    woDescription: '漏油&李伟',
    woAssetId: '5',
    woLocationId: '6',
    customerId: '7',
    woPriorityId: '8',
    failureTime: '2026-03-04 05:06:07',
    actId: '9',
    woContactOther: '8021',
    professionalClassId: '10',
    mapLocation: { addressName: '澄川路' },
  },
  taskMalfunction: [{ partName: '油封' }],
  extendedFields: [],
}

const request = 'tova_servicerequesttypes'
const order = 'tova_workordertypes'

// An undefined target still lets the priority through, because that hangs on `copyObjects` alone
// and on no switch.
test.each<[string, string, TargetType | undefined, string]>([
  [request, 'EQUAL', { location_config: 'INVISIBLE' }, 'assetId customerId address'],
  [request, '', {}, 'customerId'],
  [order, '', {}, 'assetId locationId userOrgId priorityId address faults'],
  [order, 'EQUAL', { failure_required: '0', customerConfig: 'INVISIBLE' }, 'assetId locationId priorityId address'],
  [order, 'EQUAL', undefined, 'priorityId'],
  [order, 'NONE', {}, ''],
])('%s that copies "%s" into the type %j carries: %s', (orderType, copyObjects, target, carried) => {
  const entry = { type: 'FOLLOW', orderType, orderTypeId: '3', orderTypeName: '', copyObjects }
  const sent = relatedRequest(task, entry, target, () => '')
  // Only the result for a work order has `sourceMalfunction`; an empty list gives 0 and so counts
  // as not carried.
  const faults = 'sourceMalfunction' in sent && sent.sourceMalfunction.length
  const all: Record<string, unknown> = { ...sent.createWoParam, ...sent.addressDetail, faults }
  const members = ['assetId', 'locationId', 'customerId', 'userOrgId', 'priorityId', 'address', 'faults']
  // The names come out in the order of `members`, so the expected strings must keep that order.
  expect(members.filter((member) => all[member]).join(' ')).toBe(carried)
})

test('An order that takes over no work copies nothing unless its entry says so', () => {
  const entry = { type: 'FOLLOW', orderType: order, orderTypeId: '3', orderTypeName: '', copyObjects: '' }
  expect(relatedRequest(task, entry, {}, () => '', false).createWoParam).not.toHaveProperty('assetId')
})

test('A rejected order is edited as it was, but for what the server has added to its description', () => {
  const { failureTime, actId, woContactOther: contactOther } = task.taskDetailData
  // The sample has no duration, and the plan must then hold null, not undefined.
  const kept = { failureTime, actId, contactOther, managementClassId: '10', durationSchedualed: null }
  const createWoParam = { description: '漏油', assetId: '5', ...kept }
  expect(editRequest(task, () => '')).toMatchObject({ woId: '1', createWoParam })
})
