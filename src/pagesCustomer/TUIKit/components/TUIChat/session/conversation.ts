import { shallowReactive } from 'vue'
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

  let queue = Promise.resolve()
  /**
   * Updates run one at a time and after the first page, so that each finds what the one before it brought. The calls
   * made while an update waits for its turn share it.
   */
  function queued(update: () => Promise<void>) {
    let waiting: Promise<void> | undefined
    async function run() {
      waiting = undefined
      if (chat.isLoaded || (await chat.loadHistory())) await update().catch(logFailure)
    }
    return () => (waiting ??= queue = queue.then(run))
  }

  return shallowReactive({
    sessionInfo,
    chat,
    editor: useEditor(chat),

    fetchNews: queued(() => transport.getLastMessages().then(chat.receive)),
    fetchChanges: queued(() => transport.getChanges(ID => !!chat.find(ID)).then(chat.modify)),
    readAll: () => http.get('/kf/kfside/readAll', { sessionId }).catch(processError),
  })
}
export type Conversation = ReturnType<typeof createConversation>
