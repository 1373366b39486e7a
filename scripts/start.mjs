// @ts-check
/** Starts the app with its sandbox server; on a fresh machine it installs the packages first. An argument names the mode. */
import { installModules } from './install.mjs'

await installModules()
const { createServer } = await import('vite')
const server = await createServer({ mode: process.argv[2] })
const { accounts } = await server.ssrLoadModule('/sandbox/accounts.ts')

try {
  await server.listen()
} catch (error) {
  console.error(`${error instanceof Error ? error.message : error}. The setting PORT chooses the port.`)
  process.exit(1)
}
server.printUrls()
console.log('\nThe app talks to a sandbox server on the same address. Accounts to try:\n')
for (const { user, password, role } of accounts) console.log(`  ${user.padEnd(10)} ${password}   ${role}`)
