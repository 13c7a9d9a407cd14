import { defineArea } from '../world/area'
import { createChat, type Chat } from '.'
import { addConversations } from './crowd'

declare module '../world/area' {
  interface Areas {
    chat: Chat
  }
}

export default defineArea('chat', (world, { conversations = 0 }) => {
  const chat = createChat(world)
  addConversations(chat, conversations)
  return chat
})
