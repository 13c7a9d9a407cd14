import { createPinia, setActivePinia } from 'pinia'
import { createApp, effectScope } from 'vue'
import * as pages from '@shell/pages'

const table = { '/below': {}, '/page': {}, '/above': {} }

/** Runs a composable as if in a component of the top page. "/below" lies under it, and "/above" can be opened. */
export async function inScope<Result>(composable: () => Result) {
  setActivePinia(createPinia())
  pages.usePages({ table, entry: '/below', load: () => Promise.resolve({ render: () => null }) })
  await pages.reLaunch({ url: '/below' })
  await pages.navigateTo({ url: '/page' })
  const page = pages.topPage()!
  pages.pageMounted(page)
  const scope = effectScope()
  const app = createApp({}).provide(pages.pageKey, page)
  return { scope, result: scope.run(() => app.runWithContext(composable))! }
}
