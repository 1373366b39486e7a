export interface DownloadOptions {
  headers?: Record<string, string>
  signal?: AbortSignal
  /** Which addresses the file may come from, those that the server refers to included. */
  accept?: (address: string) => boolean
  /** Called when the transfer starts and with every part; `total` is 0 where the server does not tell it. */
  onReceived?: (received: number, total: number) => void
}

/** Fetches a file part by part. Anything but the whole file rejects. */
export const download = async (
  address: string,
  { headers, signal, accept = () => true, onReceived = () => {} }: DownloadOptions = {},
): Promise<Blob> => {
  // The query may hold a token, which is not for a log.
  const failure = new Error(`No file came from ${address.split('?')[0]}`)
  if (!accept(address)) throw failure
  const answer = await fetch(address, { headers, signal })
  const type = answer.headers.get('content-type') ?? ''
  // Some servers refuse with the status of a success: what comes is their message.
  if (answer.status !== 200 || !accept(answer.url) || type.startsWith('application/json')) throw failure

  const total = Number(answer.headers.get('content-length'))
  const parts: Uint8Array<ArrayBuffer>[] = []
  let received = 0
  onReceived(received, total)
  const reader = answer.body?.getReader()
  for (let part = await reader?.read(); part?.value; part = await reader?.read()) {
    parts.push(part.value)
    received += part.value.length
    onReceived(received, total)
  }
  return new Blob(parts, { type })
}
