import { reactive, ref } from 'vue'
import { namesToKeys, type Emoji } from '../emoji/emojiNames'
import type { Chat } from '../model/chat'
import type { Mention } from '../model/mention'
import { sendChatMessages, type ComposedMessage } from './sendMessage'

export const MAX_LENGTH = 2000

/** The text being written in one chat, with its mentions. Emoji appear in it by name. Don't destructure it. */
export function useEditor(chat: Chat) {
  const inputText = ref('')
  const mentions = ref<Mention[]>([])

  function setEditorContent(text: string, mentioned: Mention[] = []) {
    inputText.value = text
    mentions.value = mentioned
  }
  const resetEditor = () => setEditorContent('')

  /** Adds to the end; what doesn't fit whole is left out. */
  function append(text: string) {
    if (inputText.value.length + text.length <= MAX_LENGTH) inputText.value += text
  }

  /** `lead` is what comes before the name, when the user has not typed the at sign. */
  function insertAt(mention: Mention, lead = '') {
    if (!mentions.value.some(({ id }) => id === mention.id)) mentions.value = [...mentions.value, mention]
    append(lead + mention.label)
  }

  function getEditorContent(): ComposedMessage[] {
    const atUserList = mentions.value.filter(({ label }) => inputText.value.includes(`@${label}`)).map(({ id }) => id)
    const text = namesToKeys(inputText.value)
    return [{ type: 'TIMTextElem', payload: { text, ...(atUserList.length > 0 && { atUserList }) } }]
  }

  function handleSendMessage() {
    const content = getEditorContent()
    resetEditor()
    sendChatMessages(content, chat)
  }

  return reactive({
    inputText,
    mentions,
    setEditorContent,
    setText: (text: string) => void (inputText.value = text),
    insertAt,
    insertEmoji: ({ name }: Emoji) => append(name),
    handleSendMessage,
  })
}
export type Editor = ReturnType<typeof useEditor>
