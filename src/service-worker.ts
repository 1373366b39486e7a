/**
 * Precaches the files of one build; requests to servers don't pass through it. The worker of a new build caches its
 * files beside these, and takes over when the last page of the old one has closed.
 */
import { clientsClaim } from 'workbox-core'
import { addPlugins, precacheAndRoute, type PrecacheEntry } from 'workbox-precaching'

/** Put in by scripts/vite-service-worker.ts. */
declare const __APP_FILES__: PrecacheEntry[]

addPlugins([
  {
    async cacheWillUpdate({ request, response }) {
      // The captive portal of a Wi-Fi network answers every address with its own page.
      const isPage = !!response.headers.get('content-type')?.includes('html')
      return response.ok && isPage === new URL(request.url).pathname.endsWith('.html') ? response : null
    },
  },
])

precacheAndRoute(__APP_FILES__, { ignoreURLParametersMatching: [/./], cleanURLs: false })

// The page that has registered the first worker is to be controlled by it, too.
clientsClaim()
