// @ts-check
/** All checks of the project. Steps that don't need each other run side by side. */
import { spawn } from 'node:child_process'
import { mkdirSync, readFileSync, rmSync } from 'node:fs'
import { installBrowser, installModules } from './install.mjs'

const reports = '.cache/reports'
const env = process.stdout.isTTY ? process.env : { ...process.env, NO_COLOR: '1' }
let passed = 0
let failed = 0
let allWell = true

/**
 * Runs one of the scripts in package.json and tells how it went. The answer says whether it went well.
 * @param {string} name
 * @param {string} script
 * @param {string[]} [args]
 */
const step = async (name, script, args = []) => {
  const started = Date.now()
  const child = spawn('npm', ['run', '--silent', script, ...(args.length ? ['--', ...args] : [])], {
    stdio: ['ignore', 'pipe', 'pipe'],
    shell: process.platform === 'win32',
    env,
  })
  /** @type {Buffer[]} */
  const output = []
  child.stdout.on('data', (part) => output.push(part))
  child.stderr.on('data', (part) => output.push(part))
  const code = await new Promise((resolve) => child.on('error', resolve).on('close', resolve))
  const seconds = ((Date.now() - started) / 1000).toFixed(1)
  const well = code === 0
  allWell &&= well
  console.log(`${well ? 'ok    ' : 'FAILED'}  ${name} (${seconds} s)`)
  if (!well) console.log(`\n${Buffer.concat(output).toString().trim()}\n`)
  return well
}

/**
 * Runs a project of Vitest and counts its tests. A file that breaks before its first test counts as one failure.
 * @param {string} name
 * @param {string} project
 */
const testStep = async (name, project) => {
  const file = `${reports}/${project}.json`
  await step(name, project, ['--reporter=default', '--reporter=json', `--outputFile.json=${file}`])
  try {
    const report = JSON.parse(readFileSync(file, 'utf8'))
    const broken = report.testResults.filter(
      (/** @type {any} */ result) => result.status === 'failed' && !result.assertionResults.length,
    )
    passed += report.numPassedTests
    failed += report.numFailedTests + broken.length
  } catch {
    allWell = false
    console.log(`FAILED  ${name}: no report was written`)
  }
}

/** @param {() => Promise<void>} install */
const attempt = async (install) => {
  try {
    await install()
    return true
  } catch (error) {
    console.log(`FAILED  ${error instanceof Error ? error.message : error}`)
    allWell = false
    return false
  }
}

rmSync(reports, { recursive: true, force: true })
mkdirSync(reports, { recursive: true })

if (await attempt(installModules)) {
  const browser = attempt(installBrowser)
  const units = testStep('unit tests', 'unit')
  const builds = Promise.all([
    step('build', 'build'),
    step('build with the trial page', 'build', ['--mode', 'trial', '--logLevel', 'warn']),
    step('build of the sales edition', 'build', ['--mode', 'sales', '--logLevel', 'warn']),
  ])
  const rest = [
    step('types', 'types'),
    step('lint', 'lint'),
    step('format', 'format', ['--check']),
    step('unused files, exports and packages', 'unused'),
    units,
  ]

  const built = (await builds).every(Boolean)
  // Both share out their files over all cores: one after the other is as fast, and steadier.
  await units
  if (built) rest.push(step('sync of the native projects', 'phones', ['--built']))
  if ((await browser) && built) await testStep('walks through the built app', 'walks')
  else console.log('not run walks through the built app')
  await Promise.all(rest)
}

console.log(`\n${passed} passed, ${failed} failed`)
process.exitCode = allWell && !failed ? 0 : 1
