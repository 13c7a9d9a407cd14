import { expect, test, vi } from 'vitest'
import { blockGamer } from './blockGamer'
import { imUtil } from './chat/imUtil'
import { http } from './network/http'

vi.mock('./chat/imUtil')

test.each([
  ['leaves', 'have no order in progress', false, 1],
  ['stays on', 'have one', true, 0],
  ['stays on', 'may have one', null, 0],
])('a blocked conversation %s the list if the two %s', async (_place, _trade, data, times) => {
  vi.mocked(imUtil.deleteConversation).mockClear()
  vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ', data })
  await blockGamer(7)
  expect(imUtil.deleteConversation).toHaveBeenCalledTimes(times)
})
