import { createApp, watch, type Component } from 'vue'
import { appLayer, layOver } from '../overlays'
import { frontPage } from '../pages'
import { doubleTap } from '../second-tap'

/**
 * Shows a screen above everything until it emits `answer`; Back ends it without one, and so does a page that opens
 * or closes below it, such as that of a tapped notice. Cameras and players are such screens: whoever needs one awaits it,
 * wherever he stands.
 */
export const showScreen = <Answer>(screen: Component, properties: object): Promise<Answer | undefined> =>
  new Promise((resolve) => {
    const place = document.createElement('div')
    const end = (answer?: Answer) => {
      if (!leave()) return
      stopWatching()
      app.unmount()
      // Empty, it keeps the second click of a double tap from the page.
      place.style.cssText = 'position: fixed; inset: 0'
      setTimeout(() => place.remove(), doubleTap)
      resolve(answer)
    }
    const stopWatching = watch(frontPage, () => end())
    const app = createApp(screen, { ...properties, onAnswer: end })
    appLayer.root.value?.append(place)
    const leave = layOver(appLayer, { back: () => end() })
    app.mount(place)
  })
