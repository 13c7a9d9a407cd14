import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { pageKey, type Page } from '@shell/pages'
import type { ApiResult } from '@/api/common'
import { bus } from '@/utils/bus'
import { http } from '@/utils/network/http'
import VkList from './vkList.vue'

vi.mock('@/utils/network/http', () => ({
  http: { request: vi.fn() },
  quietly: (work: () => unknown) => work(),
}))

type Result = ApiResult<string[]>
const page = { refreshing: false } as Page
const texts = (n: number, from = 0) => Array.from({ length: n }, (_, i) => `row ${from + i}`)
const succ = (data?: string[], total = 40): Result => ({ code: 'succ', data, pageSize: 10, total })

function list(props: Record<string, unknown>) {
  const wrapper = mount(VkList, {
    props,
    slots: {
      default: '<template #default="{ data }"><p v-for="row in data">{{ row }}</p></template>',
      empty: '<b>nothing</b>',
      loading: '<b>wait</b>',
    },
    global: { provide: { [pageKey as symbol]: page }, mocks: { mCosImg: String } },
  })
  const { request, refresh } = wrapper.vm as unknown as {
    request(): Promise<void>
    refresh(done?: () => void): Promise<void>
  }
  return { wrapper, request, refresh, rows: () => wrapper.findAll('p').length, text: () => wrapper.text() }
}
beforeEach(() => {
  vi.spyOn(console, 'warn').mockReturnValue()
})

it('loads page after page until one is short, and emits each', async () => {
  const api = vi.fn(async (n: number) => succ(n < 3 ? texts(10, n * 10) : texts(2, 30), 22))
  const { wrapper, request, rows, text } = list({ api })
  expect(text()).toContain('wait')
  await flushPromises()
  await Promise.all([request(), request()])
  expect([rows(), text().includes('没有更多数据了')]).toEqual([20, false])
  await request()
  await request()
  expect([rows(), text().includes('没有更多数据了'), api.mock.calls]).toEqual([22, true, [[1], [2], [3]]])
  expect(wrapper.emitted('loaded')?.map(([all, total]) => [(all as string[]).length, total])).toEqual([
    [10, 22],
    [20, 22],
    [22, 22],
  ])
})

it.each([
  ['nothing here', async () => succ(undefined), 'nothing', 'loaded'],
  [
    'a network error',
    async () => {
      throw { code: 'device_no_network' }
    },
    '点击重试',
    'error',
  ],
])('%s has its own view', async (_, api, shown, event) => {
  const { wrapper, text } = list({ api })
  await flushPromises()
  expect(text()).toContain(shown)
  expect(text().includes('nothing')).toBe(shown === 'nothing')
  expect(wrapper.emitted(event)).toHaveLength(1)
})

it("ignores the page's end after a failed page, and retries from its footer", async () => {
  const api = vi.fn(async (n: number) => {
    if (api.mock.calls.length === 2) throw new Error('offline')
    return succ(texts(10, n * 10))
  })
  const { wrapper, request, rows, text } = list({ api })
  await flushPromises()
  await request()
  await request()
  expect([rows(), text().includes('没有更多数据了'), api.mock.calls.length]).toEqual([10, false, 2])
  await wrapper.get('.load-more').trigger('click')
  await flushPromises()
  expect([rows(), api.mock.calls.at(-1)]).toEqual([20, [2]])
})

it('refresh during a request starts over and is done when page 1 is there', async () => {
  const responses: ((response: Result) => void)[] = []
  const { refresh, rows } = list({
    api: () =>
      new Promise<Result>(resolve => {
        responses.push(resolve)
      }),
  })
  await flushPromises()
  const done = vi.fn()
  void refresh(done)
  await flushPromises()
  responses[0]!(succ(texts(10)))
  await flushPromises()
  expect([rows(), done.mock.calls.length]).toEqual([0, 0])
  responses[1]!(succ(texts(3)))
  await flushPromises()
  expect([rows(), done.mock.calls.length]).toEqual([3, 1])
})

it('an inactive list neither loads nor refreshes', async () => {
  const api = vi.fn(async () => succ(texts(1)))
  const { refresh, request } = list({ api, isActived: false })
  const done = vi.fn()
  await request()
  await refresh(done)
  expect([api.mock.calls.length, done.mock.calls.length]).toEqual([0, 1])
})

it.each([
  ['get', 'GET'],
  ['POST', 'POST'],
] as const)(
  'sends a described request by %s, with the page and no toast, and again on a refresh event',
  async (method, name) => {
    const send = vi
      .mocked(http.request)
      .mockReset()
      .mockImplementation((() => Promise.resolve(succ(texts(10)))) as never)
    const { wrapper } = list({ api: { url: '/things', method, params: { kind: 'a' } } })
    await flushPromises()
    expect(send).toHaveBeenLastCalledWith(name, '/things', { kind: 'a', pageNum: 1 }, true, { showToast: false })
    bus.emit('REFRESH_PAGE')
    await flushPromises()
    wrapper.unmount()
    bus.emit('REFRESH_PAGE')
    await flushPromises()
    expect(send).toHaveBeenCalledTimes(2)
  },
)
