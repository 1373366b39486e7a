/**
 * Keeps the files of one build, and answers nothing else: no server's answer passes through it. The worker of a new
 * build fetches its files beside these, and takes over when the last page of the old one has closed.
 */
import { clientsClaim } from 'workbox-core'
import { addPlugins, precacheAndRoute, type PrecacheEntry } from 'workbox-precaching'

/** Put in by scripts/vite-service-worker.ts. */
declare const __APP_FILES__: PrecacheEntry[]

addPlugins([
  {
    async cacheWillUpdate({ request, response }) {
      // A hotel's network answers every address with its own page.
      const isPage = !!response.headers.get('content-type')?.includes('html')
      return response.ok && isPage === new URL(request.url).pathname.endsWith('.html') ? response : null
    },
  },
])

precacheAndRoute(__APP_FILES__, { ignoreURLParametersMatching: [/./], cleanURLs: false })

// The page that brought the first worker needs it too.
clientsClaim()
