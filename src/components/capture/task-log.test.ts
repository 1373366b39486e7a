// @vitest-environment happy-dom

import { expect, it } from 'vitest'
import { h, nextTick, render } from 'vue'
import { dialogs } from '@/runtime/dialogs'
import TaskLogsAttachment from './TaskLogsAttachment.vue'

it('gives up a file that it was given, and keeps the others as they stand', async () => {
  const place = document.createElement('div')
  // Each drawing passes new objects with the same addresses, so the component can't tell files by
  // object identity.
  const draw = () => {
    const showList = ['a', 'b'].map((name) => ({ type: 'image', url: `http://host/${name}` }) as const)
    render(h(TaskLogsAttachment, { showList }), place)
  }
  const pictures = () => [...place.querySelectorAll('img')]
  draw()
  const [first] = pictures()

  place.querySelectorAll<HTMLElement>('.remove')[1]!.click()
  dialogs.modals[0]!.answer(true)
  // Lets the work that waits for the dialog's answer finish before the next drawing.
  await new Promise((resolve) => setTimeout(resolve))
  draw()
  await nextTick()
  // One picture is left, and it is the very element drawn at first.
  expect(pictures().map((picture) => picture === first)).toEqual([true])
})
