import { onScopeDispose, ref } from 'vue'
import { record, type Recording } from '@shell/media'
import { audioManager, type PlayStatus } from '@/utils/media/audioManager'
import { checkPermission } from '@/utils/platform/NativePermissionChecker'
import { view } from '@/utils/ui/viewUtil'

const TICK = 200
const MIN_SECONDS = 3
/** Seconds. */
export const timeEnd = 15

/** A short voice clip: recorded, played, recorded again. */
export function useVoice() {
  const recordType = ref<'start' | 'pending' | 'end'>('start')
  const audioPlayType = ref<PlayStatus>('stop')
  /** The voice that can be played: the host's, or the new recording. */
  const audioFlies = ref('')
  /** Its length. */
  const playTime = ref(0)
  /** The displayed seconds: recorded or played so far, or the length when idle. */
  const countdown = ref(0)
  /** The same to the fifth of a second. */
  const elapsed = ref(0)
  const lineNum = ref(0)

  let recording: Recording | undefined
  let take = 0 // identifies the current take, to ignore results of earlier ones
  let clock: ReturnType<typeof setInterval> | undefined

  function lineAim() {
    const began = Date.now()
    elapsed.value = countdown.value = lineNum.value = 0
    clearInterval(clock)
    clock = setInterval(() => {
      lineNum.value = lineNum.value > 5 ? 0 : lineNum.value + 1
      elapsed.value = (Date.now() - began) / 1000
      countdown.value = Math.floor(elapsed.value)
      if (recordType.value === 'pending' && countdown.value >= timeEnd) recording?.stop()
    }, TICK)
  }

  function hold(src: string, seconds: number) {
    audioFlies.value = src
    playTime.value = countdown.value = seconds
  }

  /** Ends whatever runs; a running recording is dropped. */
  function halt() {
    take++
    clearInterval(clock)
    recording?.stop()
    recording = undefined
    if (audioPlayType.value === 'play') audioManager.stop()
    audioPlayType.value = 'stop'
  }

  function resetRecord() {
    halt()
    recordType.value = 'start'
    hold('', 0)
  }

  async function run(isDeterMined: boolean) {
    halt()
    const mine = take
    try {
      const begun = await record()
      // On iOS the first start only triggers the permission prompt.
      if (mine !== take || !isDeterMined) return begun.stop()
      recording = begun
      recordType.value = 'pending'
      lineAim()
      const { path } = await begun.ended
      if (mine !== take) return
      const isShort = countdown.value < MIN_SECONDS
      const seconds = Math.min(Math.ceil(elapsed.value), timeEnd) // players stop at the stated length
      resetRecord()
      if (isShort) return void view.showToast('录音不足3秒~')
      recordType.value = 'end'
      hold(path, seconds)
    } catch (error) {
      if (mine !== take) return
      resetRecord()
      void view.showToast((error as Error).name === 'NotAllowedError' ? '授权失败' : '录音失败')
    }
  }
  const startRecording = () =>
    checkPermission(
      'record',
      note => void run(note !== 'determined'),
      () => void view.showToast('授权失败'),
    )
  const stopRecording = () => recording?.stop()

  function playAudio() {
    const wasPlaying = audioPlayType.value === 'play'
    halt()
    countdown.value = playTime.value
    if (wasPlaying) return
    const mine = take
    audioPlayType.value = 'play'
    lineAim()
    audioManager.init(audioFlies.value, playTime.value, status => {
      if (mine !== take || status === 'play') return
      halt()
      countdown.value = playTime.value
    })
  }

  onScopeDispose(halt)
  return {
    recordType,
    audioPlayType,
    audioFlies,
    playTime,
    countdown,
    elapsed,
    lineNum,
    hold,
    halt,
    startRecording,
    stopRecording,
    playAudio,
    resetRecord,
  }
}
