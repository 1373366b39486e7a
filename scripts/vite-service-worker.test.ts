/*
 * Starts a real development server with the plugin, fetches the worker's script over HTTP and runs
 * it in a bare context of fakes. The fakes note their calls in one shared list, so the test can
 * check their order.
 */
import { runInNewContext } from 'node:vm'
import { createServer } from 'vite'
import { expect, onTestFinished, test } from 'vitest'
import { serviceWorker } from './vite-service-worker'

test('the development server answers with a service worker that takes over, unregisters itself and reloads the pages', async () => {
  // Port 0 takes any free port, so the address is read from resolvedUrls.
  const server = await createServer({
    configFile: false,
    logLevel: 'silent',
    plugins: [serviceWorker()],
    optimizeDeps: { noDiscovery: true },
    cacheDir: '.cache/vite-service-worker',
    server: { host: '127.0.0.1', port: 0, watch: null, ws: false },
  })
  onTestFinished(() => server.close())
  await server.listen()
  const answer = await fetch(`${server.resolvedUrls!.local[0]}service-worker.js`)
  expect(answer.headers.get('content-type')).toBe('text/javascript')

  const steps: string[] = []
  const step = (name: string) => Promise.resolve(steps.push(name))
  const listeners = new Map<string, (event: object) => unknown>()
  runInNewContext(await answer.text(), {
    addEventListener: listeners.set.bind(listeners),
    skipWaiting: () => step('take over'),
    registration: { unregister: () => step('leave') },
    clients: { matchAll: () => Promise.resolve([{ url: '/?as=tech', navigate: step }]) },
  })
  await listeners.get('install')!({})
  // The worker passes its promise to waitUntil, which here resolves the awaited promise with it,
  // so the steps are compared only after unregistering and navigating.
  await new Promise((waitUntil) => listeners.get('activate')!({ waitUntil }))
  expect(steps).toEqual(['take over', 'leave', '/?as=tech'])
})
