// @vitest-environment happy-dom

import { createPinia } from 'pinia'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { createApp, h, nextTick, type App, type Component } from 'vue'
import { http } from '@/core/http'
import { appLayer } from '@/runtime/overlays'
import TovaListLov from './TovaListLov.vue'
import TovaMultiPicker from './TovaMultiPicker.vue'
import TovaPicker from './TovaPicker.vue'
import TovaSearch from './TovaSearch.vue'

/**
 * Kept outside the tests so that `afterEach` can unmount whatever `show` mounted, also after a
 * failed expectation.
 */
let app: App | undefined

beforeEach(() => {
  vi.useFakeTimers()
  appLayer.root.value = document.body
})
afterEach(() => {
  // Unmounting comes first, while the elements are still in the body and the timers still fake.
  app?.unmount()
  document.body.innerHTML = ''
  vi.useRealTimers()
})

/** Puts a component on the screen and notes its events in their order. */
const show = <Exposed>(component: Component, props: object, names: readonly string[]) => {
  const events: unknown[][] = []
  // Vue looks for the listener of an event under its prop name: "lovConfirm" is listened to as
  // `onLovConfirm`.
  const listeners = Object.fromEntries(
    names.map((name) => [
      `on${name[0]!.toUpperCase()}${name.slice(1)}`,
      (...payload: unknown[]) => events.push([name, ...payload]),
    ]),
  )
  let exposed: unknown
  // The ref callback runs during the mount, so `exposed` is filled before `show` returns. The
  // returned object keeps that value when the ref is later set to null.
  app = createApp({ render: () => h(component, { ...props, ...listeners, ref: (one: unknown) => (exposed = one) }) })
  app.use(createPinia()).mount(document.body.appendChild(document.createElement('div')))
  return { events, exposed: exposed as Exposed }
}

/**
 * The async form also lets promises settle between timers, so mocked answers arrive within these
 * 300 ms of fake time.
 */
const settle = () => vi.advanceTimersByTimeAsync(300)
const tap = async (text: string) => {
  const elements = [...document.body.querySelectorAll<HTMLElement>('button')]
  // The whole text must match: a tap on "Red" never lands on "Dark Red". Without such a button the
  // test fails here.
  elements.find((element) => element.textContent?.trim() === text)!.click()
  await settle()
}
const openPicker = async (exposed: { showLovPopup(): void }) => {
  exposed.showLovPopup()
  await settle()
}
const marked = () => [...document.querySelectorAll('[aria-checked=true]')].map((row) => row.textContent)
const answers = ['lovConfirm', 'open']

it('a single choice comes as a copy, then the open event, and the page keeps its list as it was', async () => {
  const list = [
    { name: 'A', value: '1' },
    { name: 'B', value: '2' },
  ]
  const { events, exposed } = show<{ showLovPopup(): void }>(
    TovaPicker,
    { list, code: 'value', selectedObj: { value: '2' } },
    answers,
  )
  await openPicker(exposed)
  expect(marked()).toEqual(['B'])
  // Confirming after a tap on the row that was already marked sends nothing, and "A" can then be
  // chosen without opening the picker again.
  await tap('B')
  await tap('确认提交')
  expect(events).toEqual([])
  await tap('A')
  await tap('确认提交')
  expect(events).toEqual([['lovConfirm', { name: 'A', value: '1', checked: true }], ['open']])
  await openPicker(exposed)
  await tap('清除')
  // The first confirmation left two events, so clearing gives the third. Each member is emptied,
  // `checked` included, though the chosen row still has its place in the list.
  expect(events[2]).toEqual(['lovConfirm', { name: '', value: '', checked: '' }])
  expect(list[0]).toEqual({ name: 'A', value: '1' })
})

it('an element without an identity can be chosen where there is no value yet', async () => {
  const list = [
    { name: 'All', value: '' },
    { name: 'A', value: '1' },
  ]
  const { events, exposed } = show<{ showLovPopup(): void }>(TovaPicker, { list, code: 'value' }, answers)
  await openPicker(exposed)
  // The empty value of "All" must not count as equal to the missing selection, or the row would be
  // marked before anybody chose it.
  expect(marked()).toEqual([])
  await tap('All')
  await tap('确认提交')
  expect(events[0]).toMatchObject(['lovConfirm', { name: 'All' }])
})

it('several choices come in the order of the list; where they may be cleared, taking each out will do', async () => {
  // The names contain each other on purpose: if "Dark Red" were matched by parts, "Red" would
  // begin as marked and the tap would take it out.
  const list = ['Red', 'Dark', 'Dark Red'].map((id) => ({ id, name: id }))
  const { events, exposed } = show<{ showLovPopup(): void }>(
    TovaMultiPicker,
    { list, selectedValues: 'Dark Red', enableClear: true },
    answers,
  )
  await openPicker(exposed)
  await tap('Red')
  await tap('确认提交')
  // "Red" was tapped last but stands first, as in the list.
  expect(events[0]).toMatchObject(['lovConfirm', [{ id: 'Red' }, { id: 'Dark Red' }]])
  // The props still say "Dark Red", so the picker opens with that alone and forgets the "Red"
  // confirmed before. One tap then leaves nothing chosen.
  await openPicker(exposed)
  await tap('Dark Red')
  await tap('确认提交')
  expect(events[2]).toEqual(['lovConfirm', []])
})

it('the present value stands on top of a server list, once, and clearing empties every field asked for', async () => {
  // Exactly one full page, with the present value among its rows and names in two languages, while
  // the selection has a plain name.
  const data = Array.from({ length: 20 }, (_, at) => ({
    id: String(at),
    name: { zh_CN: `第${at}`, en_US: `No. ${at}` },
  }))
  const ask = vi.spyOn(http, 'post').mockResolvedValue({ success: true, data: { data } })
  const props = {
    selectedObj: { id: '7', name: '第7' },
    params: { formId: 'bd_supplier', needRes: 'id,name,createorg.id' },
  }
  const { events, exposed } = show<{ showLovPopup(): void }>(TovaListLov, props, answers)
  await openPicker(exposed)
  const names = [...document.querySelectorAll('[role=radio]')].map((row) => row.textContent)
  // Row 7 moves to the top and is left out further down: 1 + 19 makes 20 rows, not 21.
  expect([names.length, names.slice(0, 2), marked()]).toEqual([20, ['第7', '第0'], ['第7']])
  expect(ask.mock.lastCall?.[1]).toEqual({ ...props.params, page: 0, size: 20 })
  // The answer has neither a next page nor a total, and 20 rows for a size of 20 don't show an
  // end, so more may follow.
  expect(document.querySelector('.load-more')?.classList).toContain('more')
  await tap('清除')
  // The emptied fields come from `needRes`, where "createorg.id" stays one flat key. This picker
  // also reports `open` when it opens, ahead of any choice.
  expect(events).toEqual([['open'], ['lovConfirm', { id: '', name: '', 'createorg.id': '' }], ['open']])
})

it('who chooses the present value anew gets all that the server knows of it', async () => {
  vi.spyOn(http, 'post').mockResolvedValue({ success: true, data: { data: [{ id: '7', name: 'Pump', phone: '110' }] } })
  const props = { selectedData: { id: '7', name: 'Old pump' } }
  const { events, exposed } = show<{ showLovPopup(): void }>(TovaListLov, props, answers)
  await openPicker(exposed)
  // Found only if the row shows the server's name instead of the "Old pump" handed in.
  await tap('Pump')
  await tap('确认提交')
  expect(events[1]).toMatchObject(['lovConfirm', { id: '7', phone: '110' }])
})

it('the search box reports each text at once, and an empty one only when asked to', async () => {
  const names = ['searchData', 'clearSearchKeyword', 'focusAndSearchFlag']
  const { events, exposed } = show<{ clearKeyword(): void }>(TovaSearch, {}, names)
  const field = document.querySelector('input')!
  for (const text of ['a', 'ab', 'a', '']) {
    field.value = text
    field.dispatchEvent(new Event('input'))
    // Vue batches its updates, so each text gets its ticks before the next one replaces it.
    await nextTick()
    await nextTick()
  }
  exposed.clearKeyword()
  await nextTick()
  // Emptying the field and `clearKeyword` together give one `clearSearchKeyword` and no
  // `searchData` with an empty text. The flag comes when text appears and when it is gone, not for
  // the changes between.
  expect(events).toEqual([
    ['searchData', 'a'],
    ['focusAndSearchFlag', { focus: false, searchFlag: true }],
    ['searchData', 'ab'],
    ['searchData', 'a'],
    ['clearSearchKeyword'],
    ['focusAndSearchFlag', { focus: false, searchFlag: false }],
  ])
})
