// @ts-check
/** Builds the app and measures it; the measures stand in scripts/bench/, and words after `--` choose among them. */
import { findChromium, installBrowser, installModules } from './install.mjs'

await installModules()
// Users have a whole browser, and the targets are set for one.
await installBrowser({ whole: true })
process.env.CHROMIUM = findChromium({ whole: true })
// Importing a module through Vite would otherwise set it to development, and the builds would follow.
process.env.NODE_ENV = 'production'
const { runnerImport } = await import('vite')
const { module } = await runnerImport('./scripts/bench/index.ts')
process.exitCode = (await module.run(process.argv.slice(2))) ? 0 : 1
