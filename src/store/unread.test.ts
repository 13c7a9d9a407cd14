import { createPinia, setActivePinia } from 'pinia'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as pages from '@shell/pages'
import { entryPage, pageTable } from '@/app.config'
import { imUtil } from '@/utils/chat/imUtil'
import { session } from '@/utils/session/session'
import { useAppStore } from '.'
import { connectChatToSession } from './unread'

vi.mock('@/utils/chat/imUtil')
vi.stubGlobal('fetch', () => Promise.resolve(new Response('{"code":"succ"}')))
pages.usePages({ table: pageTable, entry: entryPage, load: () => Promise.resolve({ render: () => null }) })
connectChatToSession()

beforeEach(() => {
  vi.useFakeTimers()
  setActivePinia(createPinia())
  vi.mocked(imUtil.login).mockResolvedValue(undefined)
})
afterEach(() => vi.useRealTimers())

/** Tells of one more unread message each second, and returns what is shown after each. */
async function hear(seconds: number) {
  session.userToken('mine')
  await vi.waitFor(() => expect(imUtil.registerMsgCountUpdateListener).toHaveBeenCalled())
  const tell = vi.mocked(imUtil.registerMsgCountUpdateListener).mock.lastCall![0]
  const shown = []
  for (let data = 1; data <= seconds; data++) {
    tell({ name: 'onTotalUnreadMessageCountUpdated', data })
    await vi.advanceTimersByTimeAsync(1000)
    shown.push(useAppStore().ImNum)
  }
  return shown
}

test('the badge waits for a pause, but not for ever', async () => {
  expect(await hear(12)).toEqual([0, 0, 0, 0, 5, 5, 5, 5, 5, 10, 10, 10])
  await vi.advanceTimersByTimeAsync(500)
  expect(useAppStore().ImNum).toBe(12)
})

test('a count that waits is dropped with its login', async () => {
  await hear(3)
  session.clearTicket()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(useAppStore().ImNum).toBe(0)
})
