// @ts-check
/** Puts in place what the other scripts need. Runs before anything is installed: plain Node and nothing else. */
import { spawn, spawnSync } from 'node:child_process'
import { accessSync, constants, existsSync, readFileSync } from 'node:fs'
import { delimiter, join } from 'node:path'

/** @param {string} file */
const lockedPackages = (file) => (existsSync(file) ? JSON.parse(readFileSync(file, 'utf8')).packages : {})

/** Packages for other systems are locked too, but never installed here: optional ones don't count. */
const modulesAreComplete = () => {
  const installed = lockedPackages('node_modules/.package-lock.json')
  return Object.entries(lockedPackages('package-lock.json')).every(
    ([path, wanted]) => path === '' || wanted.optional || installed[path]?.version === wanted.version,
  )
}

/**
 * @param {string} command
 * @param {string[]} args
 */
export const run = async (command, args) => {
  const child = spawn(command, args, {
    stdio: ['ignore', 'ignore', 'inherit'],
    shell: process.platform === 'win32',
    env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' },
  })
  const failure = await new Promise((resolve) => child.on('error', resolve).on('close', resolve))
  if (failure) throw new Error(`"${command} ${args.join(' ')}" failed (${failure}).`)
}

export const installModules = async () => {
  if (modulesAreComplete()) return
  console.log('Installing packages…')
  await run('npm', ['ci', '--no-audit', '--no-fund'])
}

/** @param {string} name */
export const onPath = (name) =>
  (process.env.PATH ?? '')
    .split(delimiter)
    .map((folder) => join(folder, name))
    .find((file) => {
      try {
        accessSync(file, constants.X_OK)
        return true
      } catch {
        return false
      }
    })

/** Headless only: it needs half the CPU time of the whole browser. */
const lightChromium = 'chromium-headless-shell'

const wholeChromiums = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

/** The Chromium that CHROMIUM names, else the first one on the path; `whole` passes over the light one. */
export const findChromium = ({ whole = false } = {}) =>
  process.env.CHROMIUM || (whole ? wholeChromiums : [lightChromium, ...wholeChromiums]).map(onPath).find(Boolean)

export const hasChineseFont = () =>
  process.platform !== 'linux' || !!spawnSync('fc-list', [':lang=zh', 'family'], { encoding: 'utf8' }).stdout?.trim()

/** Chromium, and a font without which Chinese texts have neither their look nor their width. */
export const installBrowser = async ({ whole = false } = {}) => {
  const missing = [
    ...(findChromium({ whole }) ? [] : [whole ? 'chromium' : lightChromium]),
    ...(hasChineseFont() ? [] : ['fonts-noto-cjk']),
  ]
  if (!missing.length) return
  if (process.getuid?.() !== 0 || !onPath('apt-get')) {
    throw new Error(
      `Please install ${missing.join(' and ')} (Debian's package names). A Chromium that is not on the path can be named by the setting CHROMIUM.`,
    )
  }
  console.log(`Installing ${missing.join(' and ')}…`)
  await run('apt-get', ['update', '-qq'])
  await run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', ...missing])
}
