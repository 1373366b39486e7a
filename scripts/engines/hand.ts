import type { Browser } from './browsers'

const patience = 60_000
export const pause = () => new Promise((resolve) => setTimeout(resolve, 250))

/** Runs in the page: where the last thing of that name stands, once a tap there would reach it. */
const placeOf = (name: string) => {
  const ownText = ({ childNodes }: Element) =>
    [...childNodes].map((node) => (node instanceof Text ? node.data : '')).join('')
  const named = [...document.body.querySelectorAll('*')].filter(
    (element) =>
      element.getAttribute('aria-label') === name ||
      element.getAttribute('placeholder') === name ||
      ownText(element).trim() === name,
  )
  for (const element of named.reverse()) {
    const { left, top, width, height } = element.getBoundingClientRect()
    const [x, y] = [left + width / 2, top + height / 2]
    const hit = document.elementFromPoint(x, y)
    if (hit && (element.contains(hit) || hit.closest('button, a, label, [role]')?.contains(element))) return { x, y }
  }
  named[0]?.scrollIntoView({ block: 'center' })
  return null
}

/** Runs in the page: keeps what goes wrong from now on. Vue's shipped build logs what a component throws. */
const watch = () => {
  const faults: string[] = []
  const keep = (fault: unknown) => void faults.push(String(fault))
  addEventListener('error', ({ message }) => keep(message))
  addEventListener('unhandledrejection', ({ reason }) => keep(reason))
  console.error = keep
  Object.assign(window, { faults })
}

/** Finds things by what the user reads, and taps them when they stand still. */
export const createHand = (browser: Browser) => {
  const see = async (name: string) => {
    const end = Date.now() + patience
    for (let last = ''; Date.now() < end; await pause()) {
      const place = await browser.run(placeOf, name)
      if (place && JSON.stringify(place) === last) return place
      last = JSON.stringify(place)
    }
    throw new Error(`"${name}" did not come`)
  }
  const tap = async (...names: string[]) => {
    for (const name of names) {
      const { x, y } = await see(name)
      await browser.tap(x, y)
    }
  }
  return {
    async open(address: string) {
      await browser.open(address)
      await browser.run(watch)
    },
    see,
    tap,
    async type(field: string, text: string) {
      await tap(field)
      await browser.type(text)
    },
    faults: () => browser.run(() => (window as unknown as { faults: string[] }).faults),
  }
}
