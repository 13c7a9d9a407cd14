import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it, vi } from 'vitest'
import { useUploadStore, type UploadTaskItem } from './upload'

/** Fakes for the video reader and the object storage. */
const fake = vi.hoisted(() => ({ video: undefined as object | undefined, failingPath: '', steps: [] as string[] }))
vi.mock('@shell/media', () => ({
  async compressVideo(path: string) {
    fake.steps.push('compress')
    return path.replace('.mov', '.mp4')
  },
  videoInfo: async () => {
    if (!fake.video) throw new Error('unreadable')
    return fake.video
  },
}))
vi.mock('@/utils/media/objectStorage', () => ({
  async createStorageClient() {
    fake.steps.push('open the storage')
    return { put }
  },
}))

interface Put {
  path: string
  size: { width?: number; height?: number }
  onProgress: (fraction: number) => void
}
async function put({ path, size, onProgress }: Put) {
  onProgress(0.5)
  if (path === fake.failingPath) throw new Error('上传失败')
  return { key: `${path}_w${size.width}_h${size.height}` }
}

async function publish(...uploadFiles: UploadTaskItem[]) {
  const onFinish = vi.fn()
  const task = useUploadStore().createTask({ uploadFiles, scene: 'default', type: 'post', params: {}, onFinish })
  const atOnce = task.finished
  await flushPromises()
  return { task, atOnce, onFinish }
}
const poster = (more: Partial<UploadTaskItem> = {}): UploadTaskItem => ({
  type: 'video-poster',
  filePath: 'poster.jpg',
  width: 4,
  height: 3,
  ...more,
})

beforeEach(() => {
  setActivePinia(createPinia())
  Object.assign(fake, { video: undefined, failingPath: '', steps: [] })
})

it('calls onFinish once, after every file has succeeded or failed', async () => {
  fake.failingPath = 'bad.jpg'
  const { task, atOnce, onFinish } = await publish(
    poster({ uploaded: true, fileId: 'before' }),
    poster(),
    poster({ filePath: 'bad.jpg' }),
  )
  expect(atOnce).toBe(1)
  expect(onFinish.mock.calls).toEqual([[task]])
  expect(task.uploadFiles.map(({ fileId, fail }) => [fileId, !!fail])).toEqual([
    ['before', false],
    ['poster.jpg_w4_h3', false],
    [undefined, true],
  ])
  expect(task.progress).toBeCloseTo(2.5 / 3)
})

it.each<[string, object | undefined, Partial<UploadTaskItem>, string]>([
  [
    'takes the size of the compressed file',
    { width: 720, height: 1280, size: 9, orientation: 'up' },
    { orientation: 'up' },
    'a.mp4_w720_h1280',
  ],
  [
    'swaps the sides of one that lies on its side',
    { width: 1280, height: 720, size: 9, orientation: 'up' },
    { orientation: 'right' },
    'a.mp4_w720_h1280',
  ],
  ['sends one that this phone cannot read', undefined, { orientation: 'right' }, 'a.mp4_w30_h20'],
])('a video: %s', async (_name, video, more, key) => {
  fake.video = video
  const { task } = await publish({ type: 'video', filePath: 'a.mov', width: 30, height: 20, ...more })
  expect(task.uploadFiles[0]).toMatchObject({ uploaded: true, fileId: key })
})

it('opens the storage for whoever publishes, not for whoever is logged in once a video is compressed', async () => {
  await publish({ type: 'video', filePath: 'a.mov' })
  expect(fake.steps).toEqual(['open the storage', 'compress'])
})

it('keeps a failed publication until it is published', async () => {
  const store = useUploadStore()
  expect(store.getLastUploadTask).toBeUndefined()
  const { task } = await publish(poster())
  store.failTask({ taskId: task.taskId, error: { code: 'no' }, errorMessage: '内容违规' })
  store.failTask({ taskId: 'nobody', error: {}, errorMessage: '' })
  expect(store.getLastUploadTask).toMatchObject({ isError: true, errorMessage: '内容违规' })
  store.finishedTask(task.taskId)
  expect(store.uploadTask).toEqual([])
})
