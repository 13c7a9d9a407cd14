import { shallowReactive } from 'vue'
import type { ChatMessage } from '@/api/chat'
import type { KfSession } from '@/api/kfSession'
import { useEditor } from '@/components/chat/composer/useEditor'
import { createChat } from '@/components/chat/model/chat'
import { http } from '@/utils/network/http'
import { processError } from '@/utils/network/processError'
import { kfLayoutOf } from '../list/kfLayout'
import { createKfTransport } from './kfTransport'

const logFailure = (error: unknown) => console.warn('customer service:', error)

/** Everything that belongs to one session: its record, its messages and the text being written to its user. */
export function createConversation(sessionInfo: KfSession, isUserHistory: boolean) {
  const { sessionId } = sessionInfo
  const transport = createKfTransport(sessionInfo, isUserHistory)
  const chat = createChat(`C2C${sessionId}`, transport, {
    layoutOf: kfLayoutOf(isUserHistory),
    hidesReadStatus: isUserHistory,
    resendsAtOnce: true,
  })
  void chat.loadHistory()

  async function receiveNews(): Promise<ChatMessage[]> {
    // The first page sets the cursor.
    if (!chat.isLoaded && !(await chat.loadHistory())) return []
    const news = await transport.getLastMessages().catch(logFailure)
    chat.receive(news ?? [])
    return news ?? []
  }
  let running: Promise<unknown> = Promise.resolve()
  let next: Promise<ChatMessage[]> | undefined

  return shallowReactive({
    sessionInfo,
    chat,
    editor: useEditor(chat),

    /** Resolves to the new messages. The calls made while one runs share a single request after it. */
    fetchNews() {
      running = next ??= running.then(() => {
        next = undefined
        return receiveNews()
      })
      return next
    },
    fetchChanges: () => transport.getChanges(ID => !!chat.find(ID)).then(chat.modify, logFailure),
    readAll: () => http.get('/kf/kfside/readAll', { sessionId }).catch(processError),
  })
}
export type Conversation = ReturnType<typeof createConversation>
