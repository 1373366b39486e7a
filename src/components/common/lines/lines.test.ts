// @vitest-environment happy-dom

import { expect, it } from 'vitest'
import { h, render } from 'vue'
import { setCatalogueLocale } from '@/core/labels'
import TovaEditLine from './TovaEditLine.vue'
import TovaTaskLine, { type TaskLineProps } from './TovaTaskLine.vue'
import TovaTaskLineSpecial from './TovaTaskLineSpecial.vue'

/**
 * Draws into an element that is never put into the page. The reader gives undefined where nothing
 * matches and '' for an empty element, so the tests can tell a missing pill from a blank one.
 */
const draw = (node: ReturnType<typeof h>) => {
  const place = document.createElement('div')
  render(node, place)
  return (part: string) => place.querySelector(part)?.textContent?.trim()
}

// The order is props, Chinese text, English text. The code alone does not decide: COMPLETED with
// isWO reads 工作完成 for WO-1 but 完成，待报告 for SR-1. An empty status draws no pill, even beside a code
// and a value.
it.each<[TaskLineProps, string | undefined, string | undefined]>([
  [{ status: '-', statusClass: 'INPRG', isWO: true, number: 'WO-1' }, '处理中', 'INPRG'],
  [{ status: '-', statusClass: 'COMPLETED', isWO: true, number: 'WO-1' }, '工作完成', 'COMPL'],
  [{ status: '-', statusClass: 'COMPLETED', isWO: true, number: 'SR-1' }, '完成，待报告', 'COMPL'],
  [{ status: '-', statusClass: 'PRECLOSE', isWO: true, number: 'WO-1' }, '等待关闭', 'PRECLOSE'],
  [{ status: '-', statusClass: 'ACCEPTED' }, '已受理', 'ACCEPTED'],
  [{ status: '已审核', statusClass: 'C', number: 'WW-1' }, '已审核', '已审核'],
  [{ status: '-', statusValue: '在途', statusClass: 'INPRG', number: 'WW-1' }, '在途', '在途'],
  [{ status: '在途' }, '在途', '在途'],
  [{ status: '', statusClass: 'INPRG', statusValue: '在途' }, undefined, undefined],
])('writes the status of %j', (task, chinese, english) => {
  expect(draw(h(TovaTaskLine, task))('.pill')).toBe(chinese)
  setCatalogueLocale('en')
  expect(draw(h(TovaTaskLine, task))('.pill')).toBe(english)
  // The locale outlives a test, so the next case would draw its first line in English without
  // this.
  setCatalogueLocale('zh-Hans')
})

it('shows the status of an alert as the server wrote it', () => {
  const alert = { status: '未处理', statusClass: 'INPRG', statusValue: '-', specialStatus: ['Fast'] }
  const shown = draw(h(TovaTaskLineSpecial, alert))
  expect(shown('.pill')).toBe('未处理')
  // Fast has a look of its own, yet an alert shows no tag for it.
  expect(shown('.tag')).toBeUndefined()
})

// Zero counts as a value; an empty string gives way to the description.
it.each([
  [{}, '请选择'],
  [{ placeholderText: '哪台设备' }, '哪台设备'],
  [{ value: 0 }, '0'],
  [{ value: '', description: 'PUMP-1' }, 'PUMP-1'],
])('shows a field with %j as %s', (field, text) => {
  expect(draw(h(TovaEditLine, { ...field, showPlaceholder: true }))('.value')).toBe(text)
})
