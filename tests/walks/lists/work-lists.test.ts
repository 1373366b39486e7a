/*
 * Follows taps on lines of the work order and task lists, where the page that opens depends on the
 * record behind the line. The tests first reshape the sandbox's orders and tasks, by copying a
 * record under a new id or moving tasks to another order, and must do so before the list is
 * opened. Ordering is checked both in the request and in the names on the page.
 */
import { expect, test } from 'vitest'
import { lastSent, onPage } from '../steps'
import { atRest, sandbox } from '../support'
import { cardList, names, openList, openPanel, row, tap } from './steps'

test('A work order to be closed opens its only task, or itself when it has three', async () => {
  const task = await sandbox.row('tasks', { name: '安装新管路' })
  // The copy keeps its model's work order and differs only in id, number and name, so that order
  // gains a task.
  await sandbox.add('tasks', { ...task, id: '93', number: '30', name: '试压' })
  const page = await openList(cardList('wo'), {
    query: {
      selectList: 'WAITCONFIRM',
      workCenterPeopleIdList: (await sandbox.rows('members')).map(({ id }) => id).join(),
    },
  })
  await row(page, '二号循环水泵对中').tap()
  await onPage(page, 'task-detail')
  await atRest(page)
  await page.goBack()
  await row(page, '空压站管路改造').tap()
  await onPage(page, 'wo-detail')
})

test('Tasks under way are ordered by the work order’s columns, and an assembly opens as such', async () => {
  const page = await openList(cardList('task'), { as: 'both', query: { selectList: 'BEEXECUTING' } })
  const before = await names(page)
  await tap(page, '计划完成时间 早到晚', await openPanel(page, 'order'))
  // The order goes out as JSON text, not as an object, and under the column name of the work
  // order. The comparison is exact to the character.
  expect((await lastSent('getWoopGoingList'))!.orders).toBe('{"orderBy":"wo_schedualed_finish","sorter":"asc"}')
  expect(await names(page)).not.toEqual(before)
  expect(await row(page, '真空吸吊机安装').innerText()).toContain('尽快')
  await row(page, '真空吸吊机安装').tap()
  await onPage(page, 'assemble-wo')
})

test('The plain list of work orders opens a draft’s only task on its page', async () => {
  const draft = await sandbox.row('workOrders', { name: '减速机油封漏油' })
  await sandbox.add('workOrders', { ...draft, id: '91', name: '新草稿' })
  // Copying the order does not copy its tasks, so they are moved to the new draft through woId.
  await sandbox.change('tasks', { woId: draft.id }, { woId: '91' })
  const page = await openList('/pages/wo-list/wo-list')
  await row(page, '新草稿').tap()
  await onPage(page, 'task-detail')
})
