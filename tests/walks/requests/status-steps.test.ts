/*
 * Takes requests through their steps: accepting, withdrawing, closing, converting, reassigning and
 * deleting. Each test opens a request by name, acts through the buttons and compares the offered
 * actions with what the sandbox received. Several rely on the order of writes, as a change of
 * status goes out before the downtime that belongs to it.
 */
import { expect, test } from 'vitest'
import { row } from '../objects/trial'
import { press } from '../on-site/on-site'
import { front } from '../steps'
import { atRest, sandbox } from '../support'
import { actionsOn, curtain, meter, openRequest } from './request-page'

const reason = '请填写详细备注信息'

test('A request that needs acceptance offers a work order only once it is accepted', async () => {
  const { page, request } = await openRequest(curtain, 'tech')
  expect(await actionsOn(page)).toEqual(['受理', '标记为完结', '驳回'])
  await press(page, '受理')
  await expect.poll(() => actionsOn(page)).toEqual(['创建工作单', '驳回', '创建委外申请'])
  // The body sent must name this acceptance line and its member, not the user who tapped.
  const line = await sandbox.row('acceptLines', { srId: request.id })
  expect(await sandbox.sent('PostSrAccepted')).toEqual([
    { id: request.id, workcenterPeopleId: line.memberId, srAcceptId: line.id },
  ])
  await page.getByText('按时达成').waitFor()
})

test('Withdrawing needs a reason; a refusal keeps it, and a refused downtime can be sent again by itself', async () => {
  const { page, request } = await openRequest(curtain, 'clerk')
  await page.getByText('等待机械维修班-李伟受理').waitFor()
  await press(page, '撤回')
  // Without a reason the first confirm only brings the message, and the next one dismisses it.
  await press(page, '确定')
  await page.getByText('请填写关闭原因').waitFor()
  await press(page, '确定')

  await page.getByPlaceholder(reason).fill('报错了设备')
  // Each of the two writes is refused once, and then goes through.
  const refusal = { times: 1, answer: { success: false, message: '服务器忙' } }
  await sandbox.rules({ path: 'postSrDraftStatus', ...refusal }, { path: 'saveShutdownRecordInfo', ...refusal })
  await press(page, '确定')
  await press(page, '确定')
  // The status was refused, so the downtime must not have been sent: it would describe a change
  // that did not happen.
  expect(await sandbox.sent('saveShutdownRecordInfo')).toEqual([])
  await press(page, '确定')
  await page.getByText('已完成：状态变更').waitFor()
  await press(page, '确定')
  await press(page, '确定')
  await press(page, '确定')
  // One refused and one accepted. The later confirms repeated the downtime alone, not the status.
  expect(await sandbox.sent('postSrDraftStatus')).toHaveLength(2)
  await expect.poll(() => actionsOn(page)).toEqual(['删除', '编辑报修/工作申请单'])
  await page.locator('blockquote', { hasText: '报错了设备' }).waitFor()
  // The first entry is the refused try; slice leaves the one that was sent again.
  expect((await sandbox.sent('saveShutdownRecordInfo')).slice(1)).toEqual([
    {
      needShut: false,
      srId: request.id,
      assetId: request.assetId,
      startTime: '',
      endTime: '',
      shutType: 'FAULT',
      shutSorce: 'SR',
    },
  ])
})

test('Closing records the downtime up to now, also one that was told while the page stood open', async () => {
  const { page } = await openRequest(curtain, 'tech')
  // The page must have finished loading with the old state, or it might pick up the change below
  // by itself.
  await atRest(page)
  await sandbox.change('requests', { name: curtain }, { needShut: true, downtimeStart: '2024-05-01 08:00:00' })
  await press(page, '标记为完结')
  await page.getByPlaceholder(reason).fill('已清洁镜面')
  await press(page, '确定')
  await page.getByText('当前申请已关闭').waitFor()
  await page.getByText('已恢复').waitFor()
  expect(await actionsOn(page)).toEqual([])
  // The start matches the row changed behind the page's back, so it was read again before closing.
  expect(await sandbox.sent('saveShutdownRecordInfo')).toMatchObject([
    { needShut: true, startTime: '2024-05-01 08:00:00' },
  ])
})

test('With two acceptance lines the user is asked which to convert', async () => {
  const { page } = await openRequest(meter, 'tech')
  // The second line has no person of its own and shows the one in charge instead.
  expect(await page.locator('.assigned .person').allInnerTexts()).toEqual([
    expect.stringContaining('李伟'),
    expect.stringContaining('负责人'),
  ])
  await press(page, '创建工作单')
  await press(page.getByRole('listitem').filter({ hasText: '电气维修班' }), '创建')
  // The request page stays in the document beneath the new one. It is covered, so the test waits
  // for it to be attached, not visible.
  await page.locator('.page-frame.covered .sr-detail').waitFor({ state: 'attached' })
})

test('The reporter gives a request to another centre, and deletes it after a question', async () => {
  const { page, request } = await openRequest(curtain, 'clerk')
  await press(page, '申请改派')
  await row(page, '设备维修部').tap()
  await row(page, '电气维修班').tap()
  await row(page, '黄涛').tap()
  await press(page, /确认|确定/)
  await front(page).getByText('改派给黄涛').waitFor()

  await press(page, '删除')
  await page.getByText('确认删除申请？').waitFor()
  expect(await sandbox.sent('postSrDraftDel')).toEqual([])
  await press(page, '确定')
  // Looks in the sandbox itself: the row is gone, not merely hidden on the page.
  expect(await sandbox.rows('requests', { id: request.id })).toEqual([])
})
