import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { providePlugin, type PermissionsPlugin } from '@shell/container'
import { device } from '@shell/device'
import { toast } from '@shell/dialogs'
import type { Recording } from '@shell/media'
import { audioManager } from '@/utils/media/audioManager'
import { useVoice } from './useVoice'

/** A microphone that the test breaks, takes away or refuses. */
const microphone = vi.hoisted(() => ({
  refusal: undefined as Error | undefined,
  stops: 0,
  stop: () => {},
  fail: (_error: Error) => {},
}))
vi.mock('@shell/media', () => ({
  createPlayer: vi.fn(),
  record: async (): Promise<Recording> => {
    if (microphone.refusal) throw microphone.refusal
    const ended = new Promise<{ path: string; name: string; size: number; type: string }>((done, fail) => {
      microphone.stop = () => {
        microphone.stops++
        done({ path: 'blob:voice', name: 'voice.m4a', size: 1, type: 'audio/mp4' })
      }
      microphone.fail = fail
    })
    return { ended, stop: microphone.stop }
  },
}))

let scope = effectScope()
const voice = () => scope.run(useVoice)!
const seconds = (count: number) => vi.advanceTimersByTimeAsync(count * 1000)
const state = ({ recordType, audioFlies, playTime, countdown }: ReturnType<typeof useVoice>) => [
  recordType.value,
  audioFlies.value,
  playTime.value,
  countdown.value,
]

beforeEach(() => {
  vi.useFakeTimers()
  scope = effectScope()
  Object.assign(microphone, { refusal: undefined, stops: 0 })
  toast.title = ''
})
afterEach(() => {
  scope.stop()
  vi.useRealTimers()
})

it.each<[string, number, () => void, unknown[], string]>([
  ['keeps a recording', 4.1, () => microphone.stop(), ['end', 'blob:voice', 4, 4], ''],
  ['drops a short one', 2.9, () => microphone.stop(), ['start', '', 0, 0], '录音不足3秒~'],
  ['ends a long one by itself', 60, () => {}, ['end', 'blob:voice', 15, 15], ''],
  [
    'goes back to the start when the recorder breaks',
    5,
    () => microphone.fail(new Error('broken')),
    ['start', '', 0, 0],
    '录音失败',
  ],
])('%s', async (_name, length, end, expected, words) => {
  const recorder = voice()
  recorder.startRecording()
  await seconds(length)
  end()
  await seconds(3) // a timer that kept running would show
  expect(state(recorder)).toEqual(expected)
  expect(toast.title).toBe(words)
})

it.each([
  ['NotAllowedError', '授权失败'],
  ['NotFoundError', '录音失败'],
])('shows a toast for %s', async (name, words) => {
  microphone.refusal = new DOMException('', name)
  const recorder = voice()
  recorder.startRecording()
  await seconds(1)
  expect([recorder.recordType.value, toast.title]).toEqual(['start', words])
})

it('on iOS the first tap only triggers the permission prompt; the next one records', async () => {
  const platform = device.platform
  device.platform = 'ios'
  let status = 'not determined'
  providePlugin('permissions', {
    authorisations: async () => ({ microphoneAuthorized: status }),
  } as unknown as PermissionsPlugin)
  const recorder = voice()
  recorder.startRecording()
  await seconds(1)
  expect([recorder.recordType.value, microphone.stops]).toEqual(['start', 1])
  status = 'authorized'
  recorder.startRecording()
  await seconds(1)
  expect(recorder.recordType.value).toBe('pending')
  providePlugin('permissions', undefined)
  device.platform = platform
})

it('releases the microphone with its page', async () => {
  voice().startRecording()
  await seconds(5)
  scope.stop()
  await seconds(1)
  expect([microphone.stops, toast.title]).toEqual([1, ''])
})

it('counts during playback, and shows the length again when another clip starts', async () => {
  let notify: (status: 'play' | 'stop', left?: number) => void = () => {}
  vi.spyOn(audioManager, 'init').mockImplementation((_src, _seconds, owner) => {
    notify = owner
  })
  const recorder = voice()
  recorder.hold('blob:voice', 8)
  recorder.playAudio()
  await seconds(3)
  expect([recorder.audioPlayType.value, recorder.countdown.value]).toEqual(['play', 3])
  notify('stop')
  await seconds(3)
  expect([recorder.audioPlayType.value, recorder.countdown.value]).toEqual(['stop', 8])
})
