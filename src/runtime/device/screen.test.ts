// @vitest-environment happy-dom
import { expect, test } from 'vitest'
import { appLayer } from '../overlays'
import { openPage, registerPages, relaunch } from '../pages'
import { showScreen } from './screen'

test('A page that opens below a screen, as a tapped notice does, ends the screen without an answer', async () => {
  appLayer.root.value = document.body
  registerPages({ 'pages/main/main': { load: async () => ({ default: {} }) } })
  await relaunch('/pages/main/main')
  // Not awaited yet: the promise settles only once the screen ends.
  const answer = showScreen({ emits: ['answer'], render: () => 'camera' }, {})
  expect(appLayer.overlays).toHaveLength(1)
  // Changes frontPage, which showScreen watches: its watcher calls end without a value, and leave
  // takes the overlay off the layer.
  await openPage('/pages/main/main', { record: 7 })
  expect(await answer).toBeUndefined()
  expect(appLayer.overlays).toHaveLength(0)
})
