import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import type { PageViewRecord } from '@/api/visit'
import { newPv } from './report'

vi.hoisted(() =>
  Object.defineProperty(document, 'referrer', {
    value: 'https://veltorix.test/pagesPassport/resetPassword?type=forget&code=SECRET&tel=1&from=2',
  }),
)
vi.mock('@/utils/chat/imUtil')

it('reports the referrer without its secrets', async () => {
  setActivePinia(createPinia())
  const fetched = vi.fn((_url: string, _init: RequestInit) => Promise.resolve(new Response('{"code":"succ"}')))
  vi.stubGlobal('fetch', fetched)
  await newPv({ pagePath: '/pages/post/post' } as PageViewRecord)
  expect(JSON.parse(fetched.mock.calls[0]![1].body as string)).toMatchObject({
    referer: 'https://veltorix.test/pagesPassport/resetPassword?type=forget&code=&tel=&from=2',
  })
})
