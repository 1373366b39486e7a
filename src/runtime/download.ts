export interface DownloadOptions {
  headers?: Record<string, string>
  signal?: AbortSignal
  /** Which addresses the file may come from, those that the server refers to included. */
  accept?: (address: string) => boolean
  /** Called when the transfer starts and with every part; `total` is 0 where the server does not tell it. */
  onReceived?: (received: number, total: number) => void
}

/** A transfer that stands still for so long has failed. */
const longestPause = 60_000

/** A watchdog: aborts its signal when `goOn` has not been called for too long, or when `outer` aborts. */
const createWatch = (outer?: AbortSignal) => {
  const line = new AbortController()
  const end = () => line.abort()
  let pause = setTimeout(end, longestPause)
  outer?.addEventListener('abort', end)
  return {
    signal: line.signal,
    goOn() {
      clearTimeout(pause)
      pause = setTimeout(end, longestPause)
    },
    stop() {
      clearTimeout(pause)
      outer?.removeEventListener('abort', end)
    },
  }
}

/** Fetches a file part by part. Anything but the whole file rejects. */
export const download = async (
  address: string,
  { headers, signal, accept = () => true, onReceived = () => {} }: DownloadOptions = {},
): Promise<Blob> => {
  // The query may hold a token, which is not for a log.
  const failure = new Error(`No file came from ${address.split('?')[0]}`)
  if (!accept(address)) throw failure
  const watch = createWatch(signal)
  try {
    const answer = await fetch(address, { headers, signal: watch.signal })
    const type = answer.headers.get('content-type') ?? ''
    // In the shell, native HTTP answers through a local proxy, so the URL alone proves nothing.
    const strayed = answer.redirected && !accept(answer.url)
    // Some servers refuse with status 200 and a JSON message.
    if (answer.status !== 200 || strayed || type.startsWith('application/json')) throw failure

    const total = Number(answer.headers.get('content-length'))
    const parts: Uint8Array<ArrayBuffer>[] = []
    let received = 0
    onReceived(received, total)
    const reader = answer.body?.getReader()
    for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
      watch.goOn()
      parts.push(part.value)
      received += part.value.length
      onReceived(received, total)
    }
    return new Blob(parts, { type })
  } finally {
    watch.stop()
  }
}
