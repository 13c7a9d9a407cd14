import { defineConfig, globalIgnores } from 'eslint/config'
import js from '@eslint/js'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'
import { paletteRule } from './build/paletteRule.js'

/** Imports go one way: src uses shell; the sandbox shares only the API types. Tests are exempt. */
const restrictImports = (files, ...patterns) => ({
  files,
  ignores: ['**/*.test.ts'],
  rules: { 'no-restricted-imports': ['error', { patterns }] },
})
const noServices = { message: 'The app must not import the sandbox or the tests.', regex: '/(sandbox|tests)/' }
const noPages = {
  message: 'Shared code imports nothing from a package of pages: move it to the shared folders.',
  regex: '^(@/|(\\.\\./)+)(pages[A-Za-z0-9]*|activity)/',
}

export default defineConfig(
  globalIgnores(['dist', '.cache', 'public']),
  js.configs.recommended,
  ts.configs.recommended,
  vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
    plugins: { styles: { rules: { palette: paletteRule } } },
    rules: {
      'no-useless-escape': 'off', // "<\/script>" needs the escape
      'styles/palette': 'error',
      'vue/no-undef-components': [
        'error', // the exceptions are in src/components/global.ts
        {
          ignorePatterns: ['^(vk-(btn|confirm-popu|image|list)|gamer-avatar|skeleton-view|frozen-dialog|srv-dialog)$'],
        },
      ],
      // Both pass the type check and break the build.
      'vue/no-restricted-syntax': [
        'error',
        { selector: 'VOnExpression[body.length>1]', message: 'A handler holds one statement: call a function.' },
      ],
      'no-restricted-syntax': [
        'error',
        {
          selector: 'CallExpression[callee.name=defineEmits] > * > TSTypeReference[typeName.name=Record]',
          message: "Vue's compiler can't read a Record here: list the events.",
        },
      ],
    },
  },
  {
    linterOptions: { reportUnusedDisableDirectives: 'error' },
    rules: {
      'no-undef': 'off', // covered by the type check
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-empty': ['error', { allowEmptyCatch: true }],
      '@typescript-eslint/no-unused-vars': [
        'error',
        { argsIgnorePattern: '^_', varsIgnorePattern: '^_', caughtErrors: 'none', ignoreRestSiblings: true },
      ],
      'vue/multi-word-component-names': 'off',
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      'vue/no-v-html': 'error',
      'vue/enforce-style-attribute': ['error', { allow: ['scoped'] }],
    },
  },
  {
    // Families and areas augment an empty interface, and an endpoint may have neither input nor reply.
    files: ['src/api/**', 'sandbox/world/area.ts'],
    rules: { '@typescript-eslint/no-empty-object-type': 'off' },
  },
  restrictImports(['shell/**'], {
    message: 'The shell must not import the app or the sandbox.',
    regex: '^@/|/(src|sandbox)/',
  }),
  restrictImports(['src/**'], noServices),
  restrictImports(['src/{api,components,composables,config,mixins,store,styles,utils}/**'], noServices, noPages),
  restrictImports(['sandbox/**'], {
    message: 'The services share only src/api with the app.',
    regex: '^@(shell)?/|/shell/|/src/(?!api/)',
  }),
)
