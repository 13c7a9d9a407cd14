import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { LocalFile } from '@shell/files'
import { record } from '@shell/media'
import { inScope } from '../../../../../tests/inScope'
import { view } from '@/utils/ui/viewUtil'
import { useHoldToTalk } from './useHoldToTalk'

vi.mock('@shell/media')

const OPENING = 100
let openMicrophones = 0

beforeEach(() => {
  vi.mocked(record).mockImplementation(async () => {
    await new Promise(resolve => setTimeout(resolve, OPENING))
    let stop = () => {}
    const ended = new Promise<LocalFile>(resolve => {
      stop = () => resolve({ path: 'blob:voice', name: 'voice.m4a', size: 1, type: 'audio/mp4' })
    })
    openMicrophones++
    return { stop, ended: ended.finally(() => openMicrophones--) }
  })
})
afterEach(() => vi.useRealTimers())

test.each([
  { held: 3200, end: 'release', sent: [3], reported: [] },
  { held: 70_000, end: 'release', sent: [60], reported: [] },
  { held: 600, end: 'release', sent: [], reported: ['说话时间太短'] },
  { held: OPENING / 2, end: 'release', sent: [], reported: ['说话时间太短'] },
  { held: 3200, end: 'slide', sent: [], reported: [] },
  { held: 3200, end: 'leave', sent: [], reported: [] },
])('held for $held ms, then $end', async ({ held, end, sent, reported }) => {
  const seconds: unknown[] = []
  const showToast = vi.spyOn(view, 'showToast').mockReset().mockResolvedValue()
  const { scope, result: voice } = await inScope(() => useHoldToTalk(file => seconds.push(file.seconds)))
  vi.useFakeTimers()

  voice.press()
  await vi.advanceTimersByTimeAsync(held)
  voice.willCancel = end === 'slide'
  if (end === 'leave') scope.stop()
  else voice.release()
  await vi.advanceTimersByTimeAsync(OPENING)

  expect(seconds).toEqual(sent)
  expect(showToast.mock.calls.flat()).toEqual(reported)
  expect([voice.isRecording, openMicrophones]).toEqual([false, 0])
})
