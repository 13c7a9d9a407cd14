import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'

// A component's setup runs when it is rendered, so only plain modules could do it.
const modules = import.meta.glob([
  './**/*.ts',
  '!./main.ts',
  '!./polyfills.ts',
  '!./**/*.test.ts',
  '!./**/*.d.ts',
  '!./**/__mocks__/**',
])

it('sends no request while a module is imported', { timeout: 120_000 }, async () => {
  const fetch = vi.fn(() => Promise.reject(new TypeError('offline')))
  vi.stubGlobal('fetch', fetch)
  setActivePinia(createPinia())
  await Promise.all(Object.values(modules).map(load => load()))
  await new Promise(resolve => setTimeout(resolve)) // a request collects its headers first
  expect(fetch.mock.calls).toEqual([])
})
