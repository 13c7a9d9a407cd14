import { createPinia, setActivePinia } from 'pinia'
import { createApp, effectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import * as pages from '@shell/pages'
import { entryPage, pageTable } from '@/app.config'
import { useStep } from './useStep'

vi.mock('@/utils/chat/imUtil')
vi.stubGlobal('fetch', () => Promise.reject(new TypeError('offline')))
pages.usePages({ table: pageTable, entry: entryPage, load: () => Promise.resolve({ render: () => null }) })

const passed = vi.fn()
beforeEach(async () => {
  setActivePinia(createPinia())
  passed.mockClear()
  await pages.reLaunch({ url: '/pagesPassport/index' })
})

function stepHere() {
  const scope = effectScope()
  const app = createApp({})
  app.provide(pages.pageKey, pages.topPage()!)
  return { scope, step: scope.run(() => app.runWithContext(useStep))! }
}

it('runs nothing on a page that is no longer on top', async () => {
  const { step } = stepHere()
  await pages.navigateTo({ url: '/pagesPassport/passwordLogin' })
  const request = vi.fn(() => Promise.resolve())
  await step.run(request, passed)
  expect(request).not.toHaveBeenCalled()
})
