import { getRequestListener } from '@hono/node-server'
import { readFileSync } from 'node:fs'
import { createServer, type RequestListener, type Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { join } from 'node:path'
import {
  runnerImport,
  type Connect,
  type Plugin,
  type PreviewServer,
  type ResolvedConfig,
  type ViteDevServer,
} from 'vite'

interface Host {
  config: Pick<ResolvedConfig, 'root' | 'configFileDependencies' | 'logger'>
  middlewares: Connect.Server
  httpServer: ViteDevServer['httpServer'] | PreviewServer['httpServer']
  printUrls: () => void
}

/** Answers on the next free port, too: for web pages that is another origin. */
const openSecondPort = async (first: Server, listener: RequestListener) => {
  const second = createServer(listener)
  const { port, address } = first.address() as AddressInfo
  const listen = (next: number) =>
    new Promise<number>((resolve, reject) => {
      second.once('error', (error: NodeJS.ErrnoException) =>
        error.code === 'EADDRINUSE' && next < port + 100 ? resolve(listen(next + 1)) : reject(error),
      )
      second.listen(next, address, () => resolve(next))
    })
  first.once('close', () => {
    second.close()
    second.closeAllConnections()
  })
  return listen(port + 1)
}

/** Answers the app's servers on the port of Vite's own; a build has nothing of it. */
export const sandboxPlugin = (): Plugin => {
  const mount = async (host: Host) => {
    const { config, middlewares, httpServer, printUrls } = host
    // Loaded when a server starts, not with the configuration, so that a build never touches it.
    const file = join(config.root, 'sandbox/server.ts')
    const { module, dependencies } = await runnerImport<typeof import('./server')>(file)
    // Vite starts anew when one of these changes, and the sandbox with it.
    config.configFileDependencies.push(file, ...dependencies)
    const { version } = JSON.parse(readFileSync(join(config.root, 'package.json'), 'utf8')) as { version: string }
    let foreignPort: number | undefined
    const sandbox = module.createSandbox(version, undefined, () => foreignPort)
    const listener = getRequestListener(sandbox.fetch, { overrideGlobalObjects: false })
    middlewares.use((request, response, next) => {
      if (module.isServed(new URL(request.url ?? '/', 'http://host').pathname)) void listener(request, response)
      else next()
    })

    const server = httpServer as Server | null
    let opening: Promise<string> | undefined
    server?.once('listening', () => {
      opening = openSecondPort(server, middlewares).then(
        (port) => {
          foreignPort = port
          return `Web applications of another origin: http://localhost:${port}/web/duty-roster`
        },
        (error: unknown) => `No web applications of another origin: ${String(error)}`,
      )
    })
    // The first address in the terminal is the app's.
    host.printUrls = () => {
      printUrls()
      void opening?.then((line) => config.logger.info(`\n  ${line}\n`))
    }
  }
  return { name: 'orvane:sandbox', configureServer: mount, configurePreviewServer: mount }
}
