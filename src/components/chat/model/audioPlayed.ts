import { shallowReactive } from 'vue'
import { storage } from '@shell/storage'

const KEY = 'TUI_CHAT_STORAGE'

const read = () => storage.get<{ audioPlayedMapping?: Record<string, true> }>(KEY)
const played = shallowReactive({ ...read()?.audioPlayedMapping })

export const isAudioPlayed = (messageID: string) => !!played[messageID]

/** Takes the red dot off a voice message for good. */
export function markAudioPlayed(messageID: string) {
  played[messageID] = true
  const stored = read()
  storage.set(KEY, { ...stored, audioPlayedMapping: { ...stored?.audioPlayedMapping, ...played } })
}
