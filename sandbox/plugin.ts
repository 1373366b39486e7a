import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { getRequestListener } from '@hono/node-server'
import { runnerImport, type Connect, type Plugin, type ResolvedConfig } from 'vite'

interface Host {
  config: Pick<ResolvedConfig, 'root' | 'configFileDependencies'>
  middlewares: Connect.Server
}

/** Answers the app's servers on the port of Vite's own; a build has nothing of it. */
export const sandboxPlugin = (): Plugin => {
  const mount = async ({ config, middlewares }: Host) => {
    // Loaded when a server starts, not with the configuration, so that a build never touches it.
    const file = join(config.root, 'sandbox/server.ts')
    const { module, dependencies } = await runnerImport<typeof import('./server')>(file)
    // Vite starts anew when one of these changes, and the sandbox with it.
    config.configFileDependencies.push(file, ...dependencies)
    const { version } = JSON.parse(readFileSync(join(config.root, 'package.json'), 'utf8')) as { version: string }
    const listener = getRequestListener(module.createSandbox(version).fetch, { overrideGlobalObjects: false })
    middlewares.use((request, response, next) => {
      if (module.isServed(new URL(request.url ?? '/', 'http://host').pathname)) void listener(request, response)
      else next()
    })
  }
  return { name: 'orvane:sandbox', configureServer: mount, configurePreviewServer: mount }
}
