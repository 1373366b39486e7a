import { shell } from './shell'

const leavesWithin = 2500

/** Other apps of the phone. A browser is not told which there are, nor whether a link has opened one. */
export const otherApps = {
  onAndroid: () => /android/i.test(navigator.userAgent),

  /** False only where the system says that the Android package is missing. */
  mayBeInstalled: async (packageName: string) => shell?.hasApp(packageName) ?? true,

  /** Answers whether another app has opened the link: then this one loses the focus soon after. */
  open(link: string) {
    if (shell) return shell.openAddress(link)
    if (link.startsWith('https:')) {
      window.open(link, '_blank', 'noopener')
      return Promise.resolve(true)
    }
    return new Promise<boolean>((resolve) => {
      const watching = new AbortController()
      const end = (taken: boolean) => {
        watching.abort()
        resolve(taken)
      }
      addEventListener('blur', () => end(true), { signal: watching.signal })
      document.addEventListener('visibilitychange', () => end(true), { signal: watching.signal })
      setTimeout(() => end(false), leavesWithin)
      location.assign(link)
    })
  },
}
