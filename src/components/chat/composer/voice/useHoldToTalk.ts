import { useIntervalFn } from '@vueuse/core'
import { onScopeDispose, reactive, ref } from 'vue'
import { removeTempFile } from '@shell/files'
import { record, type Recording } from '@shell/media'
import { onHide } from '@shell/pages'
import type { SentFile } from '@/api/chat'
import { audioManager } from '@/utils/media/audioManager'
import { checkPermission } from '@/utils/platform/NativePermissionChecker'
import { view } from '@/utils/ui/viewUtil'

/** In seconds. */
const MIN_SECONDS = 1
export const MAX_SECONDS = 60

/** One press of the button. */
interface Take {
  recording?: Recording
  isReleased?: boolean
  isCancelled?: boolean
}

/** Records from `press` to `release`, or for a minute at most. Don't destructure it. */
export function useHoldToTalk(onRecorded: (voice: SentFile) => void) {
  const seconds = ref(0)
  /** The finger has slid away: ending now drops the recording. */
  const willCancel = ref(false)
  let take: Take | undefined
  let startedAt = 0

  function tick() {
    seconds.value = Math.floor((Date.now() - startedAt) / 1000)
    if (seconds.value >= MAX_SECONDS) release()
  }
  const clock = useIntervalFn(tick, 200, { immediate: false })

  async function run(current: Take) {
    audioManager.stop()
    const recording = (current.recording = await record())
    const began = (startedAt = Date.now())
    // The finger may have left while the microphone was opening, or to answer the permission prompt.
    if (current.isReleased) recording.stop()
    else clock.resume()
    const { path, name, size } = await recording.ended
    const length = (Date.now() - began) / 1000
    if (!current.isCancelled && length >= MIN_SECONDS)
      return onRecorded({ url: path, name, size, seconds: Math.min(Math.round(length), MAX_SECONDS) })
    removeTempFile(path)
    if (!current.isCancelled) void view.showToast('说话时间太短')
  }

  function press() {
    if (take) return
    const current: Take = (take = {})
    seconds.value = 0
    willCancel.value = false
    const end = () => take === current && release()
    const fail = (text: string) => void view.showToast(text)
    checkPermission(
      'record',
      () =>
        void run(current)
          .catch((error: Error) => fail(error.name === 'NotAllowedError' ? '授权失败' : '录音失败'))
          .finally(end),
      () => fail('授权失败'),
    )
  }

  function release(isCancelled = willCancel.value) {
    if (!take) return
    Object.assign(take, { isReleased: true, isCancelled }).recording?.stop()
    take = undefined
    willCancel.value = false
    clock.pause()
  }

  const cancel = () => release(true)
  onHide(cancel)
  onScopeDispose(cancel)

  return reactive({ isRecording: clock.isActive, seconds, willCancel, press, release: () => release(), cancel })
}
