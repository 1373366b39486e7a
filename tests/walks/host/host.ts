import type { Frame, Page } from 'playwright-core'
import { atRest, openApp, sandbox } from '../support'

interface Desk {
  as?: string
  width?: number
  language?: string
}

/** The stand-in host on a desk, with mouse and keyboard; `app` is its frame, which has followed the link. */
export const openLink = async (
  link: Record<string, string>,
  { as = 'tech', width = 1280, language = '' }: Desk = {},
) => {
  const { page: host } = await openApp({
    path: `/host/?${new URLSearchParams({ as, language, open: String(new URLSearchParams(link)) })}`,
    viewport: { width, height: Math.round(width * 0.625) },
    isMobile: false,
    hasTouch: false,
  })
  const app = host.frames()[1]!
  return { host, app }
}

/** Waits until the page whose path ends so stands in front, with all that it loads. */
export const arrival = async (app: Frame, name: string) => {
  await app.locator(`.page-frame:not(.covered)[data-path$="/${name}"]`).waitFor()
  await atRest(app)
}

/** Clicks the button of that name that came last, as that of a dialog does, and waits for what follows. */
export const click = async (app: Frame, name: string) => {
  await app.getByRole('button', { name, exact: true }).last().click()
  await atRest(app)
}

export const openWideTask = async (name: string, desk?: Desk) => {
  const { id } = await sandbox.row('tasks', { name })
  const opened = await openLink({ page: 'task-detail-wide', id }, desk)
  await arrival(opened.app, 'task-detail-wide')
  return opened
}

/** What the host has heard last. */
export const heard = (host: Page) => host.locator('output').innerText()
