import { shallowRef, watch } from 'vue'
import { topPage } from '@shell/pages'
import { audioManager } from '@/utils/media/audioManager'
import { view } from '@/utils/ui/viewUtil'
import { markAudioPlayed } from '../model/audioPlayed'
import type { MessageOf } from '../model/message'
import { fileAddress } from './media'

// Not in the element: its row is unmounted when it scrolls away, and the voice goes on.
const playing = shallowRef<{ ID: string }>()

export const isVoicePlaying = (messageID: string) => playing.value?.ID === messageID

function stopVoice() {
  if (!playing.value) return
  playing.value = undefined
  audioManager.stop()
}
watch(topPage, stopVoice)

/** Plays a voice message in place of any other, or stops it if it is playing. */
export function toggleVoice({ ID, payload }: MessageOf<'TIMSoundElem'>) {
  const wasPlaying = isVoicePlaying(ID)
  stopVoice()
  if (wasPlaying) return
  const current = { ID }
  let hasSounded = false
  playing.value = current
  // The stated length is rounded: the file's own end stops it.
  audioManager.init(fileAddress(payload.url), Infinity, (status, secondsLeft) => {
    if (playing.value !== current) return
    if (status === 'stop') {
      playing.value = undefined
      if (!hasSounded) void view.showToast('语音播放失败')
    } else if (secondsLeft && !hasSounded) {
      hasSounded = true
      markAudioPlayed(ID)
    }
  })
}
