/*
 * Walks through the technician's own tasks as a list and as a calendar. openList brings the page
 * up, the tests tap their way on, and lastSent or the sandbox's record shows which query followed.
 * Several tests change data while the list is covered or the clock has moved on, and expect a
 * return to the page to notice it.
 */
import { expect, test } from 'vitest'
import { lastSent, onPage } from '../steps'
import { atRest, sandbox } from '../support'
import { myTasks, names, openList, openPanel, row, scrollTo, tap } from './steps'

const operation = 'getWoOperationList'

test('A status group brings its order; the standard edition has no map', async () => {
  const page = await openList(myTasks, { as: 'tech' })
  expect(await page.getByRole('tab').allInnerTexts()).toEqual(['日历', '任务列表'])
  expect(await lastSent(operation)).toMatchObject({
    skdStatus: ['ASAP', 'RELEASED'],
    orderList: ['WOOP_SCHEDUALED_START_TIME ASC'],
    woTypeIds: [],
    size: 20,
  })
  expect(await names(page)).toContain('一号循环水泵轴承异响')

  await (await openPanel(page, 'status')).getByRole('button').last().tap()
  await expect.poll(() => names(page)).toContain('堆垛机限位开关松动')
  const sent = await sandbox.sent(operation)
  // One query from opening and one from the new status group; choosing a group must not ask twice.
  expect(sent).toHaveLength(2)
  expect(sent[1]).toMatchObject({ orderList: ['WOOP_ACTUAL_FINISH_TIME DESC'] })
  // This group sends no skdStatus at all, rather than an empty list.
  expect(sent[1]).not.toHaveProperty('skdStatus')
})

test('A return reads the chips anew, and the marked type still counts', async () => {
  const page = await openList(myTasks, { as: 'tech' })
  await tap(page, '故障维修', page.locator('.quick'))
  await row(page, '一号循环水泵轴承异响').tap()
  await onPage(page, 'task-detail')
  await atRest(page)
  const { id } = await sandbox.row('workOrderTypes', { number: 'REPAIR' })
  // Renamed while the task covers the list, so the new name can only appear if the chips are read
  // again on return. The query goes by id, which is why the marked chip still counts under its new
  // name.
  await sandbox.change('workOrderTypes', { id }, { name: { zh_CN: '抢修' } })
  await page.goBack()
  await page.locator('.quick .selected', { hasText: '抢修' }).waitFor()
  await expect.poll(() => lastSent(operation)).toMatchObject({ woTypeIds: [id], page: 0 })
})

test('The calendar marks days with tasks, lists a tapped one, knows a changed plan, and folds to its week', async () => {
  const day = (await sandbox.row('tasks', { name: '一号循环水泵轴承异响' })).plannedStart.slice(0, 10)
  // Another day of the same month, so that both are on one calendar sheet: the 15th, or the 16th
  // if the task itself falls on the 15th. Every month has both.
  const other = `${day.slice(0, 8)}${day.endsWith('15') ? '16' : '15'}`
  await sandbox.change('tasks', { name: '堆垛机限位开关松动' }, { plannedStart: `${other} 09:00:00` })
  const page = await openList(myTasks, { as: 'tech' })
  await tap(page, '日历')
  expect(await names(page)).toContain('一号循环水泵轴承异响')
  expect(await page.getByRole('button', { name: '回到今天' }).isDisabled()).toBe(true)

  await page.locator(`.day.marked[aria-label="${other}"]`).tap()
  await expect.poll(() => names(page)).toContain('堆垛机限位开关松动')
  // Compared as a whole: the calendar's query carries the day and the priorities, without the
  // statuses and order of the list.
  expect(await lastSent(operation)).toEqual({ woPriorityIds: [], calendarDate: other })

  await row(page, '堆垛机限位开关松动').tap()
  await onPage(page, 'task-detail')
  await sandbox.change('tasks', { name: '堆垛机限位开关松动' }, { plannedStart: `${day} 09:00:00` })
  await page.goBack()
  // The plan has moved back to the first day, so the mark goes and the chosen day has nothing left
  // to list.
  await page.locator(`.day:not(.marked)[aria-label="${other}"]`).waitFor()
  expect(await names(page)).toEqual([])

  // Further than the page is long, so it scrolls to the very end and the calendar folds.
  await scrollTo(page, 1e6)
  await atRest(page)
  // A day counts as in sight if the topmost element at its centre belongs to it. Cells that are
  // covered or lie outside the screen drop out, since elementFromPoint then gives another element
  // or null. Seven cells are one week.
  const inSight = await page.locator('.day').evaluateAll((days) =>
    days
      .filter((cell) => {
        const { x, y, width, height } = cell.getBoundingClientRect()
        return cell.contains(document.elementFromPoint(x + width / 2, y + height / 2))
      })
      .map((cell) => cell.ariaLabel),
  )
  expect(inSight).toHaveLength(7)
  expect(inSight).toContain(other)

  await page.getByLabel('next month').tap()
  await expect.poll(() => sandbox.sent('GetWoCalendarList')).toHaveLength(3)
  await tap(page, '回到今天')
  // The task's planned day is also today, so the button returns to it from the next month.
  expect(await page.locator('.day[aria-pressed=true]').getAttribute('aria-label')).toBe(day)
})

test('After a night the rows and the calendar know the new day', async () => {
  const { plannedStart, woId } = await sandbox.row('tasks', { name: '一号循环水泵轴承异响' })
  await sandbox.change('workOrders', { id: woId }, { scheduling: 'RELEASED' })
  const page = await openList(myTasks, { as: 'tech' })
  const passTo = async (days: number) => {
    // Noon of the planned day in China's time zone, plus whole days of 86,400,000 milliseconds.
    // Noon keeps clear of the change of date.
    await page.clock.setFixedTime(new Date(`${plannedStart.slice(0, 10)}T12:00:00+08:00`).getTime() + days * 86_400_000)
    // Moving the clock raises no event by itself, so the page is told that it was hidden and then
    // shown again. The property must be configurable, or the second round could not define it
    // anew.
    for (const state of ['hidden', 'visible']) {
      await page.evaluate((visibilityState) => {
        Object.defineProperty(document, 'visibilityState', { value: visibilityState, configurable: true })
        document.dispatchEvent(new Event('visibilitychange'))
      }, state)
    }
    await atRest(page)
  }
  await passTo(1)
  expect(await row(page, '一号循环水泵轴承异响').locator('.end').innerText()).toMatch(/^昨天/)

  await tap(page, '日历')
  await passTo(2)
  await tap(page, '回到今天')
  await page.locator('.day.today[aria-pressed=true]').waitFor()
})
