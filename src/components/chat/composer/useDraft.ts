import { computed, watch } from 'vue'
import { isOnTop, onHide, onShow, onUnload, usePage } from '@shell/pages'
import type { ChatMessage } from '@/api/chat'
import { bus } from '@/utils/bus'
import { readRecord } from '@/utils/readRecord'
import { userStorage } from '@/utils/storage/userStorage'
import type { Chat } from '../model/chat'
import type { Mention } from '../model/mention'
import type { Editor } from './useEditor'

/** The messages that drafts quote, for this run of the app. */
const quoted = new Map<string, ChatMessage>()
bus.on('session:end', () => quoted.clear())

const isMention = (value: Partial<Mention> | null): value is Mention =>
  typeof value?.id === 'string' && typeof value.label === 'string'

/**
 * Keeps what was written and not sent. This phone stores every change, so that neither a reload nor being offline loses
 * it. The chat service holds a copy while the page is not shown, for the user's other devices.
 */
export function useDraft(editor: Editor, chat: Chat) {
  const page = usePage()
  const key = `chat-draft:${chat.conversationID}`
  const stored = () => userStorage.getObject<{ draft: string }>(key)?.draft ?? ''

  const draft = computed(() => {
    const { inputText, mentions } = editor
    const quote = chat.quoteMessage && { messageID: chat.quoteMessage.ID, type: 'quote' }
    return inputText || quote ? JSON.stringify({ html: inputText, abstract: inputText, mentions, ...quote }) : ''
  })

  function restore(saved: string) {
    if (saved === draft.value) return
    const { html, mentions, messageID } = readRecord(saved)
    editor.setEditorContent(
      typeof html === 'string' ? html : '',
      Array.isArray(mentions) ? mentions.filter(isMention) : [],
    )
    chat.quoteMessage = quoted.get(String(messageID))
  }

  let shared = ''
  function share(next: string) {
    if (next !== shared) chat.saveDraft((shared = next))
  }

  let isUntouched = true
  watch(draft, next => {
    isUntouched = false
    if (chat.quoteMessage) quoted.set(chat.quoteMessage.ID, chat.quoteMessage)
    if (next) userStorage.setObject(key, { draft: next })
    else userStorage.remove(key)
  })
  restore(stored())

  watch(
    () => !!chat.conversation,
    () => {
      if (!chat.conversation?.draft) return
      shared = chat.conversation.draft
      if (isUntouched && !draft.value) restore(shared)
      share(isOnTop(page) ? '' : draft.value)
    },
    { immediate: true },
  )

  onHide(() => share(draft.value))
  onUnload(() => share(draft.value))
  onShow(() => {
    // The same chat may have been open in a page above, which has left its draft in both places.
    restore(stored())
    shared ||= draft.value
    share('')
  })
}
