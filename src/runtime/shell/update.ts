import { LiveUpdate } from '@capawesome/capacitor-live-update'
import type { DownloadOptions } from '../download'

/** Update packages are archives of a build. The plugin takes only those signed for the key that the shell was built with. */
export const update = {
  async fetchPackage(url: string, { signal, accept, onReceived }: DownloadOptions) {
    if (accept && !accept(url)) throw new Error('The package has no protected address')
    const bundleId = String(Date.now())
    const progress = await LiveUpdate.addListener('downloadBundleProgress', (told) => {
      if (told.bundleId === bundleId) onReceived?.(told.downloadedBytes, told.totalBytes)
    })
    try {
      await LiveUpdate.downloadBundle({ url, bundleId })
    } finally {
      await progress.remove()
    }
    // The plugin cannot stop a transfer; a package that the user has cancelled is thrown away when it has come.
    if (signal?.aborted) {
      await LiveUpdate.deleteBundle({ bundleId })
      signal.throwIfAborted()
    }
    return { install: () => LiveUpdate.setNextBundle({ bundleId }) }
  },

  /** Reports a successful start; without it the plugin rolls the package back. */
  started: () => void LiveUpdate.ready().catch(() => undefined),

  restart: () => void LiveUpdate.reload(),
}
