/*
 * Lints one-line modules under invented paths, once with imports that the folder rule lets pass
 * and once with those it reports. None of the files has to exist, as the rule goes by the paths
 * and the import's own text.
 */
import { Linter } from 'eslint'
import { expect, test } from 'vitest'
import rooms from './eslint-rooms.js'

const config = { files: ['**/*.ts'], plugins: { own: { rules: { rooms } } }, rules: { 'own/rooms': 'error' as const } }

/**
 * The rule cuts the working directory off the file's path, so /project/src/core/a.ts is judged as
 * src/core/a.ts.
 */
const complaints = (file: string, code: string) =>
  new Linter({ cwd: '/project' }).verify(code, [config], `/project/${file}`).map(({ message }) => message)

test.each([
  ['src/core/a.ts', `import '@/runtime/storage'`],
  ['src/core/a.ts', `import './labels'`],
  ['src/pages/tasks/a.ts', `import '../../services/tasks'`],
  ['src/domain/a.ts', `import 'dayjs'`],
  ['src/components/a.ts', `import '@/store/tasks/session'`],
  ['src/main.ts', `import '@/pages/Login.vue'`],
  ['src/core/a.test.ts', `import '../../sandbox/accounts'`],
  ['tests/walks/a.ts', `import '../../sandbox/accounts'`],
])('%s may hold: %s', (file, code) => expect(complaints(file, code)).toEqual([]))

// One complaint each, also for re-exports and for imports made while running.
test.each([
  ['src/runtime/a.ts', `import '@/core/labels'`],
  ['src/runtime/a.ts', `export * from '../core/labels'`],
  ['src/store/a.ts', `export const load = () => import('@/components/Card.vue')`],
  ['src/domain/a.ts', `import 'vue'`],
  ['src/domain/a.ts', `import '@/core/labels'`],
  ['src/core/a.ts', `export const load = () => import('@/pages/Login.vue')`],
  ['src/main.ts', `import '../sandbox/accounts'`],
  ['sandbox/a.ts', `import '../src/core/labels'`],
])('%s may not hold: %s', (file, code) => expect(complaints(file, code)).toHaveLength(1))
