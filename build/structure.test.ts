import { expect, it } from 'vitest'
import { findCycles, misnamedFolders } from '../scripts/structure.mjs'

it.each([
  ["import { a } from './a'", true],
  ["import {\n  a,\n  type A,\n} from '@/a'", true],
  ["import { type A } from './a'", true], // the module is still loaded
  ["export * from './a.ts'", true],
  ["import './a'", true],
  ["import type { A } from './a'", false],
  ["const load = () => import('./a')", false],
  ["import { a } from 'a'", false],
])('%j closes a cycle: %s', (line, isCycle) => {
  const sources = new Map([
    ['src/a.ts', "import { b } from './b'"],
    ['src/b/index.ts', "import C from '../C.vue'"],
    ['src/C.vue', `<script setup lang="ts">\n${line}\n</script>`],
  ])
  expect(findCycles(sources)).toEqual(isCycle ? [['src/a.ts', 'src/b/index.ts', 'src/C.vue', 'src/a.ts']] : [])
})

it('lets only a route excuse the name of a folder', () => {
  const files = ['src/pagesIm/TUIKit/index.vue', 'src/pagesIm/TUIKit/message-list/a.ts', 'src/Cards/small/a.ts']
  expect(misnamedFolders(files, ['/pagesIm/TUIKit/index'])).toEqual(['src/pagesIm/TUIKit/message-list', 'src/Cards'])
})
