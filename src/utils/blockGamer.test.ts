import { expect, test, vi } from 'vitest'
import { blockGamer } from './blockGamer'
import { imUtil } from './chat/imUtil'
import { http } from './network/http'

vi.mock('./chat/imUtil')

test.each([
  ['leaves', 'trades with others', () => Promise.resolve({ code: 'succ', data: ['8'] }), 1],
  ['leaves', 'trades with nobody', () => Promise.resolve({ code: 'succ', data: null }), 1],
  ['stays on', 'trades with that gamer', () => Promise.resolve({ code: 'succ', data: ['8', '7'] }), 0],
  ['stays on', 'may trade with that gamer', () => Promise.reject(new Error('offline')), 0],
])('a blocked conversation %s the list if the user %s', async (_place, _trade, partners, times) => {
  vi.mocked(imUtil.deleteConversation).mockClear()
  vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ' })
  vi.spyOn(http, 'get').mockImplementation(partners as never)
  await blockGamer(7)
  expect(imUtil.deleteConversation).toHaveBeenCalledTimes(times)
})
