import { defineArea } from '../world/area'
import { createChat, type Chat } from '.'

declare module '../world/area' {
  interface Areas {
    chat: Chat
  }
}

export default defineArea('chat', createChat)
