// @ts-check
/**
 * Takes the shipped build through the oldest Chromium that it runs in, and through WebKit, the engine of every iPhone.
 * Their drivers come into .cache/engines/ and are no packages of the project. Pictures of the way stand there too.
 */
import { existsSync } from 'node:fs'
import { hasChineseFont, installModules, onPath, run } from './install.mjs'

const missing = [
  ...(onPath('WebKitWebDriver') ? [] : ['webkit2gtk-driver']),
  ...(onPath('xvfb-run') ? [] : ['xvfb']),
  ...(onPath('xauth') ? [] : ['xauth']),
  ...(hasChineseFont() ? [] : ['fonts-noto-cjk']),
]
if (missing.length) throw new Error(`Please install ${missing.join(', ')} (Debian's package names).`)

await installModules()
const folder = '.cache/engines'
const drivers = ['chrome-aws-lambda@10.1.0', 'puppeteer-core@10.4.0']
if (!existsSync(`${folder}/node_modules/puppeteer-core`)) {
  console.log(`Installing ${drivers.join(' and ')}…`)
  const how = ['--no-save', '--ignore-scripts', '--legacy-peer-deps', '--no-audit', '--no-fund']
  await run('npm', ['install', '--prefix', folder, ...how, ...drivers])
}

process.env.NODE_ENV = 'production'
const { runnerImport } = await import('vite')
const { module } = await runnerImport('./scripts/engines/index.ts')
process.exitCode = (await module.run()) ? 0 : 1
