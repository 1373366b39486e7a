const forTheSystem = ['https:', 'http:', 'market:', 'itms-apps:']

const protocolOf = (address: string) => {
  try {
    return new URL(address).protocol
  } catch {
    return ''
  }
}

/** How the device renews the app. */
export const update = {
  /** Installs a downloaded package for the next start; rejects where that can't be. A browser has nothing to install. */
  install: (_file: Blob): Promise<void> => Promise.reject(new Error('This device installs no packages')),

  restart: () => location.reload(),

  /** Hands a web or store address to the system. Other addresses go nowhere: they may run code or start anything. */
  openAddress(address: string) {
    const protocol = protocolOf(address)
    if (!forTheSystem.includes(protocol)) return
    if (protocol.startsWith('http')) window.open(address, '_blank', 'noopener')
    else location.assign(address)
  },
}
