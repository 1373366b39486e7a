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
  if (!accept(address)) throw new Error(`No file is fetched from ${address}`)
  const answer = await fetch(address, { headers, signal })
  if (answer.status !== 200 || !accept(answer.url)) throw new Error(`No file came from ${address}`)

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
  return new Blob(parts, { type: answer.headers.get('content-type') ?? '' })
}
