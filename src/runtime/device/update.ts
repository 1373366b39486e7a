import { download, type DownloadOptions } from '../download'
import { shell } from './shell'

const forTheSystem = ['https:', 'http:', 'market:', 'itms-apps:']

const protocolOf = (address: string) => {
  try {
    return new URL(address).protocol
  } catch {
    return ''
  }
}

/** How the device updates the app. */
export const update = {
  /** Fetches a package. `install` makes it the app of the next start, and rejects in a browser, which installs nothing. */
  async fetchPackage(address: string, options: DownloadOptions): Promise<{ install: () => Promise<void> }> {
    if (shell) return shell.update.fetchPackage(address, options)
    await download(address, options)
    return { install: () => Promise.reject(new Error('This device installs no packages')) }
  },

  restart: () => (shell ? shell.update.restart() : location.reload()),

  /** Hands a web or store address to the system. Other addresses go nowhere: they may run code or start anything. */
  openAddress(address: string) {
    const protocol = protocolOf(address)
    if (!forTheSystem.includes(protocol)) return
    if (shell) void shell.openAddress(address)
    else if (protocol.startsWith('http')) window.open(address, '_blank', 'noopener')
    else location.assign(address)
  },
}
