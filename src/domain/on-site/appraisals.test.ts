/*
 * Checks which label a viewer gets for a request, first for drafts that may be filled in, then for
 * submitted answers that may be read.
 */
import { expect, test } from 'vitest'
import { appraisalState, type AppraisalKind } from './appraisals'

const viewer = { id: 'me', workcenters: [{ workcenterId: 'c' }], isWoUser: false, isWoopUser: false }
const byCentre = { woCmpConfirm: 'WORKCENTER' }
const answered = (publicLevel: string) => ({ status: 'SUBMITTED', publicLevel })

// "0,,c" splits into three ids, of which only "c" matches the viewer's centre. With "d" given,
// `evaluateWorkcenterId` is not looked at, as it only stands in for an empty list.
test.each<[AppraisalKind, object, object, string]>([
  ['service', { appraiserId: 'me' }, {}, 'LBL_FILL_OUT'],
  ['service', { appraiserId: 'me', writeChannel: 'SMS' }, {}, 'LBL_CONFIMATION_WAITING'],
  ['service', { evaluateWorkcenterId: 'c' }, {}, 'LBL_CONFIMATION_WAITING'],
  ['acceptance', { evaluateWorkcenterId: 'c' }, {}, 'LBL_FILL_OUT'],
  ['acceptance', { workOrderCenterIds: '0,,c' }, byCentre, 'LBL_FILL_OUT'],
  ['acceptance', { workOrderCenterIds: 'd', evaluateWorkcenterId: 'c' }, byCentre, 'LBL_CONFIMATION_WAITING'],
  ['service', answered('PUBLIC'), { isWoopUser: true }, 'LBL_VIEW_DETAILS'],
  ['service', answered('TASK_OWNER'), { isWoopUser: true }, 'LBL_CONFIMATION_SUBMITTED'],
  ['service', answered('TASK_OWNER'), { isWoUser: true }, 'LBL_VIEW_DETAILS'],
  ['service', answered('WO_OWNER'), { isWoUser: true }, 'LBL_CONFIMATION_SUBMITTED'],
])('%s %j seen by %j reads %s', (kind, request, who, label) => {
  // The row's request is spread last, so `answered` replaces the DRAFT status.
  expect(appraisalState(kind, { id: '1', status: 'DRAFT', ...request }, { ...viewer, ...who }).label).toBe(label)
})
