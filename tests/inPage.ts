import { enableAutoUnmount } from '@vue/test-utils'
import { createPinia, getActivePinia, setActivePinia } from 'pinia'
import { afterEach, vi } from 'vitest'
import type { App } from 'vue'
import * as pages from '@shell/pages'
import { entryPage, pageTable } from '@/app.config'
import { installGlobalComponents } from '@/components/global'
import { installBasics } from '@/mixins/basics'
import { session } from '@/utils/session/session'

// A leftover component would render an earlier test's store.
enableAutoUnmount(afterEach)

/**
 * An open page for component tests: `mount(Component, { global })` renders in it, and its popups open in `frame`.
 * Logged out and offline.
 */
export async function openPage(url = entryPage) {
  vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')))
  if (getActivePinia()) session.clearTicket()
  const pinia = createPinia()
  setActivePinia(pinia)
  pages.usePages({ table: pageTable, entry: entryPage, load: () => Promise.resolve({ render: () => null }) })
  await pages.reLaunch({ url })
  const page = pages.topPage()!
  document.body.innerHTML = '<section><div></div></section>'
  const frame = document.body.firstElementChild as HTMLElement
  page.scroller = frame.firstElementChild as HTMLElement
  pages.pageMounted(page)
  const install = (app: App) => {
    installBasics(app)
    installGlobalComponents(app)
  }
  return { page, frame, global: { plugins: [pinia, { install }], provide: { [pages.pageKey]: page } } }
}

/** Addresses of the open pages, the top one last. */
export const openUrls = () => pages.stack.map(({ url }) => url)
export const settled = () => pages.enqueueNavigation(async () => {})
