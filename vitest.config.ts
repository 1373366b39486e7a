import { defineConfig } from 'vitest/config'

export default defineConfig({
  test: {
    projects: [
      {
        extends: './vite.config.ts',
        test: {
          name: 'unit',
          // A file that needs a document says so in its first line: // @vitest-environment happy-dom
          environment: 'node',
          include: ['{src,sandbox,scripts}/**/*.test.ts'],
          setupFiles: ['src/core/all-labels.ts'],
          testTimeout: 15_000,
          env: { TZ: 'Asia/Shanghai' },
        },
      },
      {
        test: {
          name: 'walks',
          include: ['tests/walks/**/*.test.ts'],
          // Every file has a browser beside it; much of a walk is waiting for motions to end.
          maxWorkers: '100%',
          testTimeout: 120_000,
          hookTimeout: 60_000,
          // A busy machine takes longer than the usual second.
          expect: { poll: { timeout: 45_000 } },
        },
      },
    ],
  },
})
