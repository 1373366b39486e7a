// @ts-check
/** Takes the README's screenshots anew, from the app as it stands. */
import { installBrowser, installModules } from './install.mjs'

await installModules()
await installBrowser()
process.env.NODE_ENV = 'production'
const { runnerImport } = await import('vite')
const { module } = await runnerImport('./scripts/take-pictures.ts')
await module.takePictures()
