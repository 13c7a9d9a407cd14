import { expect, test } from 'vitest'
import { storage } from '@shell/storage'
import { isAudioPlayed, markAudioPlayed } from './audioPlayed'

test('the marks of played voices stay few: the newest, also from another tab', () => {
  const elsewhere = Array.from({ length: 5000 }, (_, n) => [`voice-${n}`, true])
  storage.set('TUI_CHAT_STORAGE', { audioPlayedMapping: Object.fromEntries(elsewhere) })
  markAudioPlayed('newest')
  expect(isAudioPlayed('newest')).toBe(true)
  const { audioPlayedMapping } = storage.get<{ audioPlayedMapping: object }>('TUI_CHAT_STORAGE')!
  expect(Object.keys(audioPlayedMapping)).toHaveLength(2000)
  expect(Object.keys(audioPlayedMapping).slice(-2)).toEqual(['voice-4999', 'newest'])
})
