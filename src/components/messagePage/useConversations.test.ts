import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import type { ChatService, Conversation } from '@shell/chat/service'
import { loggedInSoon } from '@/utils/chat/imLogin'
import { imUtil } from '@/utils/chat/imUtil'
import { openPage } from '../../../tests/inPage'
import { useConversations, type Conversations } from './useConversations'

vi.mock('@/utils/chat/imUtil')
vi.mock('@/utils/chat/imLogin')
beforeEach(() => {
  vi.clearAllMocks()
  vi.mocked(loggedInSoon).mockResolvedValue({} as ChatService)
})

const list = (...ids: string[]) =>
  ids.map(
    conversationID => ({ conversationID, groupAtInfoList: [] as Conversation['groupAtInfoList'] }) as Conversation,
  )
/** Answers the nth request for the list. */
const reply = (nth: number, ...ids: string[]) =>
  vi.mocked(imUtil.getConversationList).mock.calls[nth]![0]({ code: 0, data: { conversationList: list(...ids) } })
const listener = () => vi.mocked(imUtil.registerConversationListListener).mock.lastCall![0]

async function open() {
  const { global } = await openPage()
  const gamerId = ref<string | undefined>('20001')
  let conversations!: Conversations
  const setup = () => {
    conversations = useConversations(gamerId)
    return () => null
  }
  const view = mount({ setup }, { global })
  await flushPromises()
  return { view, gamerId, conversations, ids: () => conversations.msgList?.map(row => row.conversationID) }
}

test('a change outdates the pending list, and the listener ends with the page', async () => {
  const { view, ids } = await open()
  listener()({ name: 'onConversationListUpdated', data: list('GROUPnew', 'C2Csys_notify') })
  reply(0, 'GROUPold')
  expect(ids()).toEqual(['GROUPnew'])

  view.unmount()
  expect(imUtil.removeConversationListListener).toHaveBeenCalledWith(listener())
})

test("the next gamer sees neither the previous one's rows nor their late response", async () => {
  const { gamerId, conversations, ids } = await open()
  reply(0, 'GROUPfirst')
  await conversations.load()
  gamerId.value = '20002'
  await flushPromises()
  reply(1, 'GROUPfirst')
  expect(ids()).toBeUndefined()
  reply(2, 'GROUPsecond')
  expect(ids()).toEqual(['GROUPsecond'])
})

test('a failed chat login is retried when back online, and a failed refresh keeps the rows', async () => {
  vi.mocked(loggedInSoon).mockRejectedValueOnce(new Error('offline'))
  const { conversations, ids } = await open()
  expect([conversations.hasFailed, ids()]).toEqual([true, undefined])

  dispatchEvent(new Event('online'))
  await flushPromises()
  reply(0, 'GROUPa')
  expect([conversations.hasFailed, ids()]).toEqual([false, ['GROUPa']])

  await conversations.load()
  vi.mocked(imUtil.getConversationList).mock.lastCall![0]({ code: -1 })
  expect([conversations.hasFailed, ids()]).toEqual([true, ['GROUPa']])
})
