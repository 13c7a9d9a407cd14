import 'virtual:uno.css'
import { closeSplash, createShell, mountShell } from '@shell/app'
import * as pages from '@shell/pages'
import TestPage from './TestPage.vue'
import { navigationState } from './navigationState'

const table: Record<string, pages.WindowOptions> = {
  '/tab/one': { title: 'One', tab: true },
  '/tab/two': { title: 'Two', tab: true },
  '/tab/three': { title: 'Three', tab: true },
  '/page/plain': { title: 'Plain' },
  '/page/other': { title: 'Other' },
  '/page/bar': { title: 'Bar', bar: {} },
  '/page/pull': { title: 'Pull', pullDown: true },
  '/page/sheet': { title: 'Sheet', over: 'bottom' },
  '/page/fade': { title: 'Fade', over: 'fade' },
  '/page/slow': { title: 'Slow' },
  '/page/broken': { title: 'Broken' },
}

/** The hook calls, oldest first: "show /page/plain?n=1". */
const log: string[] = []
const test = { ...pages, navigationState, log, notFound: [] as string[] }
declare global {
  interface Window {
    test: typeof test
  }
}
window.test = test

pages.usePages({
  table,
  moved: { '/old/plain': '/page/plain' },
  entry: '/tab/one',
  notFound: ({ path }) => test.notFound.push(path),
  async load(path) {
    if (path === '/page/slow') await new Promise(done => setTimeout(done, 400))
    if (path === '/page/broken' && !sessionStorage.getItem('mended')) throw new Error('import failed')
    return TestPage
  },
  admit: url => (url.startsWith('/page/locked') ? '/page/plain?instead=1' : url),
})
await mountShell(createShell(), {
  onLaunch: ({ path }) => log.push(`launch ${path}`),
  onShow: () => log.push('app show'),
  onHide: () => log.push('app hide'),
})
closeSplash()
