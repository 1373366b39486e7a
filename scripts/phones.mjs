// @ts-check
/**
 * Builds the app and syncs it into the Android and iOS projects. `--release` refuses while something that a release
 * needs is missing; `--built` takes dist/ as it stands.
 */
import { spawnSync } from 'node:child_process'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { installModules } from './install.mjs'
import { lacking } from './release.mjs'

const tools = 'scripts/phone-tools'

await installModules()
const { loadEnv } = await import('vite')
const settings = loadEnv('production', '.', ['VITE_', 'ORVANE_'])

/**
 * @param {string} command
 * @param {string[]} args
 */
const run = (command, args, cwd = '.') => {
  const shell = process.platform === 'win32' && command === 'npm'
  const { status } = spawnSync(command, args, {
    cwd,
    shell,
    stdio: ['ignore', 'inherit', 'inherit'],
    env: { ...process.env, ...settings },
  })
  if (status !== 0) process.exit(status ?? 1)
}

const missing = lacking(settings, { phones: true })
if (missing.length) console.warn(`This is no release. It lacks:\n${missing.join('\n')}\n`)
if (missing.length && process.argv.includes('--release')) process.exit(1)

// The Capacitor CLI needs a newer Node than the app does. Both are installed here, and only for this.
const cli = `${tools}/node_modules/@capacitor/cli/bin/capacitor`
const node = `${tools}/node_modules/node/bin/node${process.platform === 'win32' ? '.exe' : ''}`
if (!existsSync(cli) || !existsSync(node)) run('npm', ['ci', '--no-audit', '--no-fund'], tools)

if (!process.argv.includes('--built')) run('npm', ['run', 'build', '--', '--logLevel', 'error'])

// Gradle reads the version from package.json by itself.
const { version } = JSON.parse(readFileSync('package.json', 'utf8'))
writeFileSync(
  'ios/release.xcconfig',
  `MARKETING_VERSION = ${version}\nDEVELOPMENT_TEAM = ${settings.ORVANE_APPLE_TEAM ?? ''}\n`,
)

run(node, [cli, 'sync'])
