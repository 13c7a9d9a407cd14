import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { usePostMedia } from './usePostMedia'

/** The captures that were started, each with a way to finish it. */
const captures = vi.hoisted((): (() => void)[] => [])
let picks = 0

vi.mock('@/utils/media/pickMedia', () => ({ pickMedia: async () => [{ path: `pick-${++picks}`, size: 1 }] }))
vi.mock('@shell/media', () => ({ videoInfo: () => Promise.reject(new Error()), imageInfo: async () => ({}) }))
vi.mock('./videoRender', () => ({
  loadVideo: (url: string) => new Promise(resolve => captures.push(() => resolve({ filePath: `frame of ${url}` }))),
}))

beforeEach(() => {
  picks = captures.length = 0
})

async function withVideo() {
  const media = effectScope().run(usePostMedia)!
  void media.handleVideoPicker()
  await flushPromises()
  return media
}

test('the late frame of a replaced video is dropped', async () => {
  const media = await withVideo()
  media.clearVideo()
  void media.handleVideoPicker()
  await flushPromises()
  for (const finish of captures.toReversed()) finish()
  await flushPromises()
  expect(media.uploadFiles.map(file => file.filePath)).toEqual(['pick-2', 'frame of pick-2'])
})

test('who publishes at once waits for the frame', async () => {
  const media = await withVideo()
  const published = media.posterReady().then(() => media.uploadFiles.map(file => file.filePath))
  await flushPromises()
  captures[0]!()
  expect(await published).toEqual(['pick-1', 'frame of pick-1'])
})

test('a chosen cover is not replaced by a late frame', async () => {
  const media = await withVideo()
  await media.selectPoster()
  captures[0]!()
  await flushPromises()
  expect(media.videoPoster).toBe('pick-2')
})
