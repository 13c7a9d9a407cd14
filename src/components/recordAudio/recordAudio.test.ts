import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { toast } from '@shell/dialogs'
import type { Recording } from '@shell/media'
import { openPage } from '../../../tests/inPage'
import RecordAudio from './recordAudio.vue'

const storage = vi.hoisted(() => ({ fails: false }))
vi.mock('@/utils/media/objectStorage', () => ({
  createStorageClient: async () => ({
    put: async () => {
      if (storage.fails) throw new Error('上传失败')
      return { key: 'quest/1.m4a' }
    },
  }),
}))
vi.mock('@shell/media', () => ({
  createPlayer: vi.fn(),
  record: async (): Promise<Recording> => {
    let stop = () => {}
    const ended = new Promise<{ path: string; name: string; size: number; type: string }>(done => {
      stop = () => done({ path: 'blob:new', name: '', size: 1, type: '' })
    })
    return { ended, stop }
  },
}))

it('offers a new recording for upload, keeps it when that fails, and emits its key and length', async () => {
  vi.useFakeTimers()
  const { frame, global } = await openPage()
  const sheet = mount(RecordAudio, { props: { show: true, flies: 'http://host/old.m4a', times: 8 }, global })
  const buttons = () =>
    [...frame.querySelectorAll('button')].map(button => button.getAttribute('aria-label') ?? button.textContent)
  const press = async (name: string) => {
    ;[...frame.querySelectorAll('button')]
      .find(button => [button.getAttribute('aria-label'), button.textContent].includes(name))!
      .click()
    await vi.advanceTimersByTimeAsync(50)
  }
  await vi.advanceTimersByTimeAsync(50)
  expect(buttons()).toEqual(['关闭', '播放', '重新录制'])
  expect(frame.querySelector('.record-count')!.textContent).toBe('08')

  await press('重新录制')
  await press('开始录制')
  await vi.advanceTimersByTimeAsync(4200)
  await press('停止录制')
  expect(buttons()).toEqual(['关闭', '清除录音', '播放', '上传录音'])

  storage.fails = true
  await press('上传录音')
  expect(toast.title).toBe('上传失败')
  expect(buttons()).toContain('上传录音')
  storage.fails = false
  await press('上传录音')
  expect(sheet.emitted('backUrl')).toEqual([[{ value: 'quest/1.m4a', voiceSeconds: 5 }]])
  await flushPromises()
  vi.useRealTimers()
})
