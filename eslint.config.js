/*
 * Sets up linting for the whole project with the recommended JavaScript, TypeScript and Vue
 * presets, then adds the project's own rules. Two of those rules come from local scripts and are
 * registered as a plugin named orvane. Narrower entries then hold the app's sources to their label
 * keys and to what the oldest engines understand.
 */
import js from '@eslint/js'
import es from 'eslint-plugin-es-x'
import vue from 'eslint-plugin-vue'
import { defineConfig, globalIgnores } from 'eslint/config'
import typescript from 'typescript-eslint'
import labelKeys from './scripts/eslint-label-keys.js'
import rooms from './scripts/eslint-rooms.js'

/**
 * Where two entries set the same rule for a file, the later one wins, so the presets must stay
 * above the entries that correct them. An ignores beside files narrows that entry alone, while
 * globalIgnores takes the folders out altogether.
 */
export default defineConfig(
  globalIgnores(['dist', 'dist-*', '.cache', 'android', 'ios']),
  js.configs.recommended,
  typescript.configs.recommended,
  vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: typescript.parser } },
  },
  {
    plugins: { orvane: { rules: { rooms, 'label-keys': labelKeys } } },
    rules: {
      'orvane/rooms': 'error',
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'vue/eqeqeq': ['error', 'always', { null: 'ignore' }],
      'vue/no-v-html': 'error',
      'vue/multi-word-component-names': 'off',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', ignoreRestSiblings: true }],
      // The type checker knows every name.
      'no-undef': 'off',
    },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    rules: { 'orvane/label-keys': 'error' },
  },
  {
    // The oldest engines know ES2022 but for these groups.
    files: ['{src,public}/**'],
    ignores: ['**/*.test.ts'],
    extends: [es.configs['flat/restrict-to-es2022'], es.configs['flat/restrict-to-es2021-intl-api']],
    rules: {
      'es-x/no-regexp-lookbehind-assertions': 'error',
      // src/runtime/polyfills.ts adds them.
      'es-x/no-array-prototype-findlast-findlastindex': 'off',
      'es-x/no-array-prototype-toreversed': 'off',
      'es-x/no-array-prototype-tosorted': 'off',
      'es-x/no-array-prototype-tospliced': 'off',
      'es-x/no-array-prototype-with': 'off',
    },
  },
)
