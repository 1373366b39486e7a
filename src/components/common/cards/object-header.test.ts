// @vitest-environment happy-dom

import { expect, it } from 'vitest'
import { h, render } from 'vue'
import TovaObjectHeader from './TovaObjectHeader.vue'

// A bare name and one that already begins with `icon-` must give the same class, a name without a
// type passes through whole, and a null one leaves a bare `box` with no text.
it.each([
  ['ICON', 'handshake', 'tova-icon icon-handshake', ''],
  ['ICON', 'icon-handshake', 'tova-icon icon-handshake', ''],
  [undefined, 'tova-icon icon-handshake', 'tova-icon icon-handshake', ''],
  ['CHAR', 'PM', '', 'PM'],
  ['ICON', null, '', ''],
])('draws the icon of type %s named %s', (iconType, icon, glyph, characters) => {
  const place = document.createElement('div')
  render(h(TovaObjectHeader, { iconType, icon }), place)
  const box = place.querySelector('.box')!
  expect([box.className, box.textContent]).toEqual([`box ${glyph}`.trim(), characters])
})
