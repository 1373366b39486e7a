/*
 * Walks the fault picker on its trial page and inside the forms and pages that use it. A fault is
 * built level by level, from part to symptom to cause and remedy, and each choice reveals the next
 * level. The walks read the answer the picker gives or the faults the sandbox stores, and check
 * that editing an entry keeps what was not touched.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { openForm, ownRepair } from '../creation/form'
import { leak, openRequest } from '../requests/request-page'
import { answer, button, holdBack, press, sheet } from '../steps'
import { done, openApp, sandbox } from '../support'
import { openTask, pump } from '../tasks/task'

const tap = async (page: Page, ...names: (string | RegExp)[]) => {
  for (const name of names) await button(page, name).tap()
}
const level = (page: Page, name: string) => page.getByRole('region', { name })

const start = async (...taps: (string | RegExp)[]) => {
  const { page } = await openApp({ path: '/?trial=Faults' })
  await tap(page, ...taps)
  return page
}

test('A part reveals the next level, nine entries show eight, and a required field must be filled', async () => {
  const page = await start('New fault: WO form')
  // Eight of nine entries are shown; 控制柜 is the one that 查看更多 brings out.
  await expect.poll(() => level(page, '故障部位').locator('.tova-tag').count()).toBe(8)
  expect(await level(page, '故障现象').count()).toBe(0)
  expect(await button(page, '确认提交').isDisabled()).toBe(true)
  await tap(page, '查看更多')
  await button(page, '控制柜').waitFor()

  await tap(page, '密封件', '泄漏')
  await level(page, '故障原因').getByText('老化').waitFor()
  // The levels are chosen but a required extra field is empty, so the picker answers with a
  // message and stays open.
  await tap(page, '确认提交')
  await page.getByText('存在必填的故障收集字段').waitFor()
  await tap(page, '确定', '滴漏', '设备', '寿命到期', '确认提交')
  await expect
    .poll(() => answer(page))
    .toMatchObject({
      partName: '密封件',
      riskName: '泄漏',
      extend1: '滴漏',
      failureReason: '设备;寿命到期',
      bomId: [],
      isOver: false,
    })

  const first = await answer(page)
  // Replaces the chosen cause by one without an id. The symptom and its extra field must stay, and
  // the remedy makes the fault complete: isOver turns true.
  await tap(page, /^Edit 密封件/, '原因待查', '继续观察')
  await page.getByText('已选择解决方案').waitFor()
  await tap(page, '确认提交')
  await expect
    .poll(() => answer(page))
    .toMatchObject({
      riskId: first.riskId,
      extend1: '滴漏',
      causeId: '',
      causeManual: '原因待查',
      isOver: true,
      index: 0,
    })
})

test('The fault of a request ends with its symptom, and a typed text stays one value', async () => {
  const page = await start('New fault: SR form')
  const box = page.getByPlaceholder('在此搜索或直接录入需新添加的条目。')
  // Three texts in turn: one that exists already, one with the forbidden semicolon, and one that
  // can be created.
  await box.fill('轴承')
  await page.getByText('条目已存在').waitFor()
  await box.fill('进口;出口')
  await page.getByText('新条目不能包含').waitFor()
  expect(await button(page, /作为新条目创建/).count()).toBe(0)
  await box.fill('底座')
  await tap(page, /作为新条目创建/)
  // A part that was typed in has no symptoms in the tree, so the symptom has to be typed as well.
  await page.getByText('未查出故障现象').waitFor()
  await level(page, '故障现象').getByRole('textbox').fill('开裂')
  await tap(page, '添加')
  await expect.poll(() => answer(page)).toMatchObject({ partId: '', partManual: '底座', riskName: '开裂' })
  // The request form ends at the symptom and never asks for the tree of fields to collect.
  expect(await sandbox.sent('getFailureCollectTree')).toEqual([])
})

test('What stands in the field for a new entry goes with the fault, unless the field refuses it', async () => {
  const page = await start('New fault: WO form')
  await press(page, '密封件', '或添加其它故障现象')
  const symptom = level(page, '故障现象').getByRole('textbox')
  await symptom.fill('渗;水')
  // Submits without adding the typed text first. The picker must neither drop the refused text
  // silently nor accept it.
  await press(page, '确认提交')
  await page.locator('.toast').getByText('新条目不能包含').waitFor()
  await symptom.fill('渗水')
  await press(page, '确认提交')
  expect(await answer(page)).toMatchObject({ partName: '密封件', riskName: '渗水' })
})

test("A task's fault is saved with nodes of the bill, keeps them when it is edited, and can be deleted", async () => {
  const page = await start('Faults of the task', 'Edit 轴承 异响', '请选择对应BOM节点')
  await page.getByRole('checkbox', { name: '泵体' }).tap()
  await tap(page, '展开泵体')
  // Ticking 泵体 covers what lies beneath it, so its children can't be ticked separately.
  await expect.poll(() => page.getByRole('checkbox', { name: '机械密封' }).isDisabled()).toBe(true)
  await tap(page, '下一步')
  await page.locator('.review').getByText('确认提交').tap()
  await page.locator('.bom-browser').waitFor({ state: 'detached' })

  // Refuses the first save. The picker has to keep the fault with its nodes, so that the second
  // tap can store it.
  await sandbox.rules({ path: 'PostWoFailuresSave', times: 1, answer: { success: false, message: '稍后再试' } })
  await tap(page, '确认提交')
  await page.getByText('稍后再试').waitFor()
  await tap(page, '确定', '确认提交')
  await page.locator('.fault-picker').waitFor({ state: 'detached' })
  const { id } = await sandbox.row('faults', { bomName: '泵体' })

  await tap(page, 'Edit 轴承 异响', '磨损')
  await page.getByText('已选择故障原因').waitFor()
  await tap(page, '确认提交')
  await page.locator('.fault-picker').waitFor({ state: 'detached' })
  // The id shows that the stored fault was changed, not a second one added, and the node of the
  // bill is still there.
  expect((await sandbox.sent('PostWoFailuresSave')).at(-1)).toMatchObject({
    woFailureId: id,
    causeName: '磨损',
    bomName: '泵体',
  })

  await tap(page, 'Edit 轴承 异响', '删除', '确定')
  await expect.poll(() => sandbox.rows('faults', { id })).toEqual([])
})

test('Finished work whose type asks for whole faults takes one only with its remedy', async () => {
  // Changes this one setting of the work order type and leaves the rest of the answer as it is.
  await sandbox.rules({ path: 'getWorkOrderType', merge: { failure_required: '3' } })
  const page = await openForm({ sourceData: await ownRepair() })
  await press(page, '完工补单')
  await page.locator('[data-field=malfunction] button').tap()
  const submit = sheet(page).getByRole('button', { name: '确认提交' })
  await press(page, '轴承', '异响', '原因待查')
  // Part, symptom and cause are not enough here; the remedy chosen next enables the button.
  expect(await submit.isDisabled()).toBe(true)
  await press(page, '继续观察')
  await submit.tap()
  await page.locator('.held-line', { hasText: '异响' }).waitFor()
})

test('A failed load offers a retry, and two failure sets close the picker', async () => {
  // The first rule is used up by one call, so the retry meets the second one with its two failure
  // sets.
  await sandbox.rules(
    { path: 'getFailureSetRelation', times: 1, status: 502 },
    { path: 'getFailureSetRelation', answer: done([{}, {}]) },
  )
  const page = await start('New fault: WO form')
  await page.getByText('加载失败，点击重试').tap()
  await page.getByText('数据错误：存在多个故障集').waitFor()
  await tap(page, '确定')
  await page.locator('.fault-picker').waitFor({ state: 'detached' })
})

// Each row gives the name for the title, the path that loads the faults, and a function that opens
// the page.
test.each([
  ['task', 'GetWoFailuresList', () => openTask(pump)],
  ['request', 'GetSrFailuresList', async () => (await openRequest(leak, 'tech')).page],
])('A fault that was just changed on the page of its %s opens as it was saved', async (_, list, open) => {
  const page = await open()
  await press(page, '完善信息', '原因待查', '继续观察')
  // Held back from before the save, so that the list loaded after it can't arrive until the picker
  // is open again.
  const late = await holdBack(page, new RegExp(list))
  await tap(page, '确认提交')
  await late.asked
  await page.locator('.fault-picker').waitFor({ state: 'detached' })
  // The label depends on whether the fault is complete, and either one may be showing while the
  // list is late.
  await tap(page, /^(完善|更新)信息/)
  late.release()
  // The cause chosen a moment ago must be there, though the picker was opened before the new list
  // came.
  await page.getByText('已选择故障原因').waitFor()
})
