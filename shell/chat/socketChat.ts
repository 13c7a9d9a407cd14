import { newId } from '../ids'
import { bringFiles } from './attachments'
import { Line } from './line'
import { newMessage } from './newMessage'
import {
  ChatError,
  type ChatEvent,
  type ChatQuestions,
  type ChatService,
  type ChatUser,
  type HearChat,
  type OutgoingMessage,
} from './service'

/** The chat client over a WebSocket. Files are uploaded to the same URL over HTTP. */
export function createSocketChat(url: string, hear: HearChat): ChatService {
  let line: Line | undefined
  let signature = ''
  let me: ChatUser | undefined

  function end() {
    line?.close()
    line = me = undefined
    signature = ''
  }

  const chat: ChatService = {
    get isReady() {
      return !!me
    },
    get me() {
      return me
    },

    async login(account) {
      end()
      const opened = (line = new Line(
        url,
        ['login', account, newId()],
        news => {
          for (const [name, data] of Object.entries(news)) hear({ name, data } as ChatEvent)
        },
        end,
      ))
      const user = (await opened.open()) as ChatUser
      signature = account.userSig
      me = user
    },
    logout: async () => end(),
    async ask(name, ...given) {
      if (!line || !me) throw new ChatError(2024, '聊天未登录')
      return (await line.ask(name, given)) as ReturnType<ChatQuestions[typeof name]>
    },

    createMessage: (content, to) => newMessage(content, to, me ?? { userID: '', nick: '', avatar: '' }),
    async sendMessage(message, onProgress) {
      const { ID, to, conversationType, needReadReceipt, cloudCustomData, offlinePushInfo } = message
      const { type, payload } = await bringFiles(message, url.replace(/^ws/, 'http'), signature, onProgress)
      return chat.ask('sendMessage', {
        type,
        payload,
        ID,
        to,
        conversationType,
        needReadReceipt,
        cloudCustomData,
        offlinePushInfo,
      } as OutgoingMessage)
    },
  }
  return chat
}
