import { mount } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { chatMessage } from '../../../../../../tests/chatMessage'
import { openPage } from '../../../../../../tests/inPage'
import { chatKey, createChat } from '@/components/chat/model/chat'
import { bus } from '@/utils/bus'
import ReadMembersPopup from './ReadMembersPopup.vue'

const requestIm = vi.hoisted(() =>
  vi.fn(async (_name: string, _id: string, filterOrIDs: number | string[]) =>
    Array.isArray(filterOrIDs)
      ? filterOrIDs.map(userID => ({ userID, nick: userID, nameCard: '买家-7', avatar: '' }))
      : { userIDList: filterOrIDs ? [] : ['阿柚', '陈皮'] },
  ),
)
vi.mock('../conversation/requestIm', () => ({ requestIm }))

test('lists who has read a message of its own group', async () => {
  const { frame, global } = await openPage()
  const chat = createChat('GROUPa', { getHistory: vi.fn(), createMessage: vi.fn(), sendMessage: vi.fn() })
  mount(ReadMembersPopup, { global: { ...global, provide: { ...global.provide, [chatKey]: chat } } })

  bus.emit('open-read-user-panel', chatMessage({ conversationID: 'GROUPb' }))
  expect(requestIm).not.toHaveBeenCalled()

  bus.emit('open-read-user-panel', chatMessage({ conversationID: 'GROUPa' }))
  const text = () => frame.textContent.replace(/\s/g, '')
  await vi.waitFor(() => expect(text()).toBe('2人已读0人未读买家阿柚买家陈皮'), { timeout: 4000 })
})
