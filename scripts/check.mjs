// @ts-check
/** The unit tests and walks of some topics, by words of their paths: `npm run check -- tasks people`. */
import { spawnSync } from 'node:child_process'
import { readdirSync, readFileSync } from 'node:fs'
import { installBrowser, installModules } from './install.mjs'

// Modules and browser come first, since the npm scripts below need them.
await installModules()
await installBrowser()

/** @param {string[]} args */
const run = (...args) =>
  spawnSync('npm', ['run', '--silent', ...args], { stdio: 'inherit', shell: process.platform === 'win32' }).status === 0

const words = process.argv.slice(2)
/**
 * The joined source of the chosen walks, or of all without words. It is only searched for the
 * calls that tell which builds they need.
 */
const walks = readdirSync('tests/walks', { recursive: true, encoding: 'utf8' })
  .map((file) => `tests/walks/${file}`)
  .filter((path) => path.endsWith('.test.ts') && (!words.length || words.some((word) => path.includes(word))))
  .map((path) => readFileSync(path, 'utf8'))
  .join()

/**
 * Stops at the first failure. The trial build is made each time, the other two only if a chosen
 * walk asks for them. Words that match only unit tests or only walks still pass.
 */
const well =
  run('unit', '--', '--passWithNoTests', ...words) &&
  run('build', '--', '--mode', 'trial', '--logLevel', 'warn') &&
  (!walks.includes('inSalesEdition()') || run('build', '--', '--mode', 'sales', '--logLevel', 'warn')) &&
  (!walks.includes('inShippedBuild()') || run('build', '--', '--logLevel', 'warn')) &&
  run('walks', '--', '--passWithNoTests', ...words)
process.exitCode = well ? 0 : 1
