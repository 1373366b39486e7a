/*
 * Follows each card of the start page to its list. A row gives the user, the counter that the card
 * shows, the title of the list, and a record that must be in it.
 */
import { test } from 'vitest'
import { front } from '../steps'
import { done, openApp, sandbox } from '../support'
import { row } from './steps'

test.each([
  ['tech', 'woopGoingNum', '正在执行中的任务', '一号循环水泵轴承异响'],
  ['tech', 'selfNum', '待接事项', '装配机器人二轴报警'],
  ['manager', 'woopWrdNum', '待协调确认事项', '客梯门机故障'],
  ['manager', 'manualNum', '待分派事项', '配电室红外测温'],
  ['tech', 'woopReportNum', '我提报的工作单', '减速机油封漏油'],
  ['clerk', 'draftTaskNum', '待验收确认事项', '收货区卷帘门卡滞'],
  ['tech', 'woopParticipantsNum', '我参与的工单', '液压机主油泵振动偏大'],
  ['clerk', 'srSpendingNum', '待处理的服务申请', '客梯停在二层不动'],
  ['tech', 'srByCurrentNum', '我提报的报修/工作申请单', '装配线照明闪烁'],
  ['manager', 'multiTaskNum', '待下发事项', '冲压线年度大修'],
  ['manager', 'waitCloseNum', '待确认的完工事项', '空压站管路改造'],
  ['manager', 'assetAlertNum', '设备/资产监控异常列表', '冷却塔风机振动'],
])('%s: the card of %s leads to "%s"', async (as, count, title, record) => {
  // The answer holds a single counter, so the number 77 on the screen points to the card under
  // test.
  await sandbox.rules({ path: 'getCardSumNum', answer: done({ [count]: 77 }) })
  const { page } = await openApp({ as })
  await page.getByText('77', { exact: true }).tap()
  await front(page).locator('h1', { hasText: title }).waitFor()
  await row(page, record).waitFor()
})
