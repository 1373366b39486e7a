/*
 * Follows one fault from report to closing on three signed-in pages: the clerk reports it, the
 * manager gives it out, the technician mends it, the manager closes it, and the clerk reads the
 * outcome. Each step needs what the one before has left in the shared data, so their order is
 * fixed. The pages stay open between turns, and a function takes up its page where the previous
 * one left it.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { item, line, type } from './checks/checks'
import { field, goDown, textOf } from './creation/form'
import { fillContact } from './creation/request-form'
import { stockOf, tap } from './materials/steps'
import { front, located, press } from './steps'
import { atRest, inShippedBuild, openApp, signIn } from './support'
import { explain, status } from './tasks/task'

inShippedBuild()

/**
 * Both names begin with the asset chosen in report(), and this one ends with the fault chosen
 * there, 密封件 and 泄漏, so they change together.
 */
const request = '二号循环水泵：密封件 / 泄漏'
const order = '二号循环水泵：故障维修'
const note = '油封已更换，试运行正常'

const phoneOf = async (user: string) => {
  const { page } = await openApp(located)
  page.setDefaultTimeout(60_000)
  await signIn(page, user)
  await page.getByText('今日任务').waitFor()
  await atRest(page)
  return page
}

const open = async (page: Page, name: string) => {
  await page.getByRole('link').filter({ hasText: name }).last().tap()
  await front(page).getByRole('heading', { name }).waitFor()
  await atRest(page)
}

/**
 * status() gives a single reading, so it is polled, for up to 60 seconds in place of the 45 set in
 * vitest.config.ts.
 */
const reaches = (page: Page, wanted: string) => expect.poll(() => status(page), { timeout: 60_000 }).toBe(wanted)

const report = async (clerk: Page) => {
  await press(clerk, 'create', '服务申请', '澄川一厂', '故障报修')
  await fillContact(clerk)
  await field(clerk, 'asset').tap()
  await goDown(clerk, '动力站', '水泵房', '二号循环水泵')
  await press(clerk, '确定', '添加故障', '密封件', '泄漏')
  await clerk.getByLabel('详细描述').fill('轴封滴水，地面有积水')
  await press(clerk, '确认提交')
  // Waited for so that the request exists before the manager looks for it.
  await clerk.getByText('等待机械维修班受理').waitFor()
}

const giveOut = async (manager: Page) => {
  await tap(manager, '待处理的服务申请')
  await open(manager, request)
  await press(manager, '受理', '创建工作单', '分派至')
  await goDown(manager, '设备维修部', '机械维修班', '李伟')
  await press(manager, '确定', '确认提交')
  await manager.getByText('创建成功').waitFor()
  await press(manager, '确定')
  await manager.getByText('等待李伟开始任务').waitFor()
}

const arrive = async (tech: Page) => {
  await press(tech, '任务')
  await open(tech, order)
  await press(tech, '标记为已出发', '确定')
  await reaches(tech, '已出发')
  await press(tech, '开始任务')
  await tap(tech, '可并行处理当前任务', 'checkbox')
  await press(tech, '开始当前任务')
  await tap(tech, '位置签到')
  const position = tech.getByRole('region', { name: '位置签到' })
  await position.getByText('泵站路').waitFor()
  await tap(position, '签到')
  await press(tech, '下一步')
  await reaches(tech, '处理中')
}

const work = async (tech: Page) => {
  // Four items are filled in here, which the clerk later reads back as 完成4项.
  await tap(line(tech, '水泵运行检查'), '水泵运行检查')
  await tap(item(tech, '轴封无泄漏'), '正常')
  await type(item(tech, '出口压力'), '4.5')
  await tap(item(tech, '运转声音'), '平稳')
  await type(item(tech, '其他发现'), '无')
  await press(tech, '确认提交', '暂不标记完成')

  await press(tech, '添加物料投入')
  await tap(tech, '随身库', 'tab')
  await tap(tech, '骨架油封', 'checkbox')
  await tap(tech, '下一步')
  await press(tech, '确认提交')

  await press(tech, '添加费用', '差旅费')
  await field(tech, 'unitPrice').tap()
  // The keys 3 and 5 make a price of 35, which is the whole expenses total checked later; the seal
  // at ¥12.00 is not part of it.
  await press(tech, '3', '5', '完成', '确认提交', '确定')

  await explain(tech, '在这里添加任务日志及备注...', note)
  await explain(tech, '标记任务完成', '不再滴漏')
  await reaches(tech, '工作完成')
}

const close = async (manager: Page) => {
  // The manager's page is still where giveOut() left it, so it has to go back before the next list
  // can be opened.
  await press(manager, 'back', 'back', 'back')
  await tap(manager, '待确认的完工事项')
  await open(manager, order)
  await press(manager, '最终归档并关闭')
  await reaches(manager, '已结束')
}

test('A fault is reported, given out, mended and closed, and its request tells it', { timeout: 600_000 }, async () => {
  // Read before any work is done, since the last check compares against it: one seal used leaves
  // seals - 1.
  const seals = await stockOf('M-1006', 'VAN-01')
  const clerk = await phoneOf('clerk')
  await report(clerk)
  const manager = await phoneOf('manager')
  await giveOut(manager)
  const tech = await phoneOf('tech')
  await arrive(tech)
  await work(tech)
  await close(manager)

  await press(clerk, 'back', '我的', '服务申请', '状态： 待分派', '已完成')
  await open(clerk, request)
  await clerk.getByText('当前申请已关闭').waitFor()
  await front(clerk).locator('.expenses').getByText('差旅费').waitFor()
  expect(await textOf(front(clerk).locator('.expenses .total'))).toMatch(/¥35$/)
  const history = await textOf(front(clerk).locator('.request-time-line'))
  // Each entry is looked for on its own, so their sequence in the timeline is not checked.
  for (const step of ['创建报修/工作申请单', '更改状态为已受理', order, '更改状态为完成', '更改状态为关闭']) {
    expect(history).toContain(step)
  }

  await front(clerk).locator('.connected-orders').getByText(order).tap()
  await line(clerk, '水泵运行检查').getByText('完成4项').waitFor()
  await clerk.getByRole('button', { name: '骨架油封 ¥12.00' }).waitFor()
  await tap(clerk, '查看完整日志')
  await front(clerk).getByText(note).waitFor()
  await press(clerk, '查看签到')
  await clerk.getByRole('dialog').getByText('泵站路').waitFor()
  expect(await stockOf('M-1006', 'VAN-01')).toBe(seals - 1)
})
