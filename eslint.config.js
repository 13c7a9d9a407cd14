import { defineConfig, globalIgnores } from 'eslint/config'
import js from '@eslint/js'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** Imports go one way: src uses shell; the services know only the records that both sides speak. Tests may look at all. */
const closed = (files, message, regex) => ({
  files,
  ignores: ['**/*.test.ts'],
  rules: { 'no-restricted-imports': ['error', { patterns: [{ regex, message }] }] },
})

export default defineConfig(
  globalIgnores(['dist', '.cache', 'public']),
  js.configs.recommended,
  ts.configs.recommended,
  vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
    rules: { 'no-useless-escape': 'off' }, // "<\/script>" needs its own
  },
  {
    linterOptions: { reportUnusedDisableDirectives: 'error' },
    rules: {
      'no-undef': 'off', // the type check knows better
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-empty': ['error', { allowEmptyCatch: true }],
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', caughtErrors: 'none', ignoreRestSiblings: true },
      ],
      'vue/multi-word-component-names': 'off',
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      'vue/no-v-html': 'error',
    },
  },
  {
    // Families and areas add themselves to an interface that starts empty.
    files: ['src/api/**', 'sandbox/world/area.ts'],
    rules: { '@typescript-eslint/no-empty-object-type': ['error', { allowInterfaces: 'always' }] },
  },
  closed(['shell/**'], 'The shell knows no app.', '^@/|/(src|sandbox)/'),
  closed(['src/**'], 'The app reaches its services over the wire only.', '/(sandbox|tests)/'),
  closed(['sandbox/**'], 'The services share only src/api with the app.', '^@(shell)?/|/shell/|/src/(?!api/)'),
)
