/**
 * How every `import()` of a build loads its chunks. A browser caches a failed module import: it can't be retried until
 * the app is reloaded. So the files are first fetched as data, which can be retried, and imported only once all of them
 * are in the HTTP cache.
 */
const asked = new Map<string, Promise<unknown>>()
const linked = new Map<string, Promise<unknown>>()

const once = (done: typeof asked, address: string, work: (address: string) => Promise<unknown>) => {
  const result = done.get(address) ?? work(address)
  done.set(address, result)
  result.catch(() => done.delete(address))
  return result
}

const longestWait = 60_000

/** The server no longer has a file: a newer build has taken the place of this one there. */
export class OldBuild extends Error {}

let tellOldBuild = () => {}

/** `tell` is called each time that happens. */
export const onOldBuild = (tell: () => void) => void (tellOldBuild = tell)

const fetchFile = async (address: string) => {
  const answer = await fetch(address, { signal: AbortSignal.timeout(longestWait) })
  if (answer.status === 404) throw new OldBuild(`"${address}" is gone`)
  // The captive portal of a Wi-Fi network answers every address with its own page.
  if (!answer.ok || answer.headers.get('content-type')?.includes('html')) throw new Error(`"${address}" did not come`)
  await answer.arrayBuffer()
}

/** Waits for a style sheet; a script is only preloaded, so that the browser compiles all of them in parallel. */
const link = (address: string) =>
  new Promise<void>((resolve, reject) => {
    const isStyle = address.endsWith('.css')
    const element = document.createElement('link')
    Object.assign(element, { rel: isStyle ? 'stylesheet' : 'modulepreload', crossOrigin: '', href: address })
    element.onload = () => resolve()
    element.onerror = () => {
      element.remove()
      reject(new Error(`"${address}" did not come`))
    }
    document.head.append(element)
    if (!isStyle) resolve()
  })

const cameWithThePage = (address: string) =>
  !linked.has(address) &&
  !!document.querySelector(`script[src="${address}"], link[href="${address}"], style[data-href="${address}"]`)

let underWay = 0

/** Marks the document while code is loading: the cursor shows it, and walks wait for it. */
const count = (step: number) => document.documentElement.toggleAttribute('data-loading', (underWay += step) > 0)

export const importWhenFetched = async <Module>(load: () => Promise<Module>, files: readonly string[] = []) => {
  const addresses = files.map((file) => import.meta.env.BASE_URL + file).filter((one) => !cameWithThePage(one))
  count(1)
  try {
    await Promise.all(addresses.map((address) => once(asked, address, fetchFile)))
    await Promise.all(addresses.map((address) => once(linked, address, link)))
    return await load()
  } catch (fault) {
    if (fault instanceof OldBuild) tellOldBuild()
    throw fault
  } finally {
    count(-1)
  }
}
