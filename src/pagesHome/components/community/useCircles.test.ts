import { flushPromises } from '@vue/test-utils'
import { afterEach, beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'
import { openPage } from '../../../../tests/inPage'
import { useCircles } from './useCircles'

vi.mock('@/utils/chat/imUtil')

/** The games whose posts were requested, and which of these requests were aborted. */
let requested: string[]
let aborted: string[]
let joined: string[] | Error
beforeAll(() => openPage())
beforeEach(() => {
  session.userToken('t')
  requested = []
  aborted = []
  vi.spyOn(http, 'post').mockImplementation(((path: string, { gameId } = { gameId: '' }) => {
    if (path.startsWith('/circle'))
      return joined instanceof Error
        ? Promise.reject(joined)
        : Promise.resolve({ data: joined.map(id => ({ gameId: id, name: id, logo: '' })) })
    requested.push(gameId)
    return Object.assign(new Promise(() => {}), { questInstance: { abort: () => aborted.push(gameId) } })
  }) as unknown as typeof http.post)
})
afterEach(() => {
  vi.restoreAllMocks()
})

it.each([
  ['several circles: all of them', ['1', '2'], 'all', ['']],
  ['one circle: that one', ['2'], '2', ['2']],
  ['no circle: no request', [], '', []],
])('%s', async (_, circles, chosen, posts) => {
  joined = circles
  const { commuCurrent, apiPagedQueryPosts } = useCircles()
  void apiPagedQueryPosts(1, 10)
  await flushPromises()
  expect([commuCurrent.value, requested]).toEqual([chosen, posts])
})

it('requests no circles before the login', async () => {
  session.clearTicket()
  expect(await useCircles().apiPagedQueryPosts(1, 10)).toEqual({ data: [] })
  expect(http.post).not.toHaveBeenCalled()
})

it('a failed circle request rejects, and is retried', async () => {
  joined = new Error('offline')
  const { commuCurrent, apiPagedQueryPosts } = useCircles()
  await expect(apiPagedQueryPosts(1, 10)).rejects.toBe(joined)
  joined = ['1']
  void apiPagedQueryPosts(1, 10)
  await flushPromises()
  expect([commuCurrent.value, requested]).toEqual(['1', ['1']])
})

it('a failed refresh keeps the strip, and the retry reloads it with the posts', async () => {
  const { circles, apiQuery, apiPagedQueryPosts } = useCircles()
  const strip = () => circles.value.map(({ gameId }) => gameId)
  joined = ['1', '2']
  await apiQuery()
  joined = new Error('offline')
  await expect(apiQuery()).rejects.toBe(joined)
  expect(strip()).toEqual(['1', '2'])
  joined = ['3']
  void apiPagedQueryPosts(1, 10)
  await flushPromises()
  expect([strip(), requested]).toEqual([['3'], ['3']])
})

it('a refresh keeps the choice as long as its circle is there', async () => {
  const { commuCurrent, apiQuery } = useCircles()
  joined = ['1', '2', '3']
  commuCurrent.value = '2'
  await apiQuery()
  expect(commuCurrent.value).toBe('2')
  joined = ['1', '3']
  await apiQuery()
  expect(commuCurrent.value).toBe('all')
})

it('while the circles are loading, none of the old ones can be chosen', async () => {
  const { circles, apiQuery } = useCircles()
  joined = ['1', '2']
  await apiQuery()
  joined = ['1']
  const loading = apiQuery()
  expect(circles.value).toEqual([])
  await loading
  expect(circles.value.map(({ gameId }) => gameId)).toEqual(['1'])
})

it('another choice aborts the previous request', async () => {
  const { commuCurrent, apiPagedQueryPosts } = useCircles()
  for (const choice of ['1', '2', 'all']) {
    commuCurrent.value = choice
    void apiPagedQueryPosts(1, 10)
  }
  expect([requested, aborted]).toEqual([
    ['1', '2', ''],
    ['1', '2'],
  ])
})
