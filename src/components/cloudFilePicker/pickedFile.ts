import { reactive } from 'vue'
import type { LocalFile } from '@shell/files'
import { imageInfo } from '@shell/media'
import { extensionOf } from '@/utils/media/objectKey'
import { createStorageClient, type StorageClient } from '@/utils/media/objectStorage'
import { tool } from '@/utils/tool'
import { userStorage } from '@/utils/storage/userStorage'
import { view } from '@/utils/ui/viewUtil'

/** A file of a form. One that was stored before needs only `name`, `url` and `value`. */
export interface PickedFile {
  name: string
  /** The stored file's URL; the local path before the upload, and empty during it. */
  url: string
  /** The object key, once there is one. */
  value?: string
  errMsg?: string
  /** 0 to 100. */
  progress?: number
  uuid?: string
  extname?: string
  fileType?: string
  size?: number
  path?: string
  /** Of a picture that was chosen here. */
  image?: { width: number; height: number; location: string }
  /** Its index in the list when its upload ended. */
  index?: number
}

export function newFile({ name, path, size, type }: LocalFile): PickedFile {
  const file = reactive<PickedFile>({
    name,
    url: path,
    path,
    size,
    uuid: tool.getUUID(),
    extname: extensionOf(name).slice(1).toLowerCase(),
    fileType: type.split('/')[0],
    progress: 0,
  })
  if (file.fileType === 'image')
    imageInfo(path).then(
      ({ width, height }) => {
        file.image = { width, height, location: path }
      },
      () => {},
    )
  return file
}

const CONCURRENCY = 5
const clients = new Map<string, Promise<StorageClient>>()
const running = new Map<string | undefined, AbortController>()

/** One client per scene and user, cached for the app's lifetime. */
function clientFor(scene: string, bzId: string): Promise<StorageClient> {
  const key = `${scene}_${userStorage.userId}_${bzId}`
  const known = clients.get(key)
  if (known) return known
  const client = createStorageClient(scene, bzId, { idName: 'bzid' })
  clients.set(key, client)
  client.catch(() => clients.delete(key))
  return client
}

async function uploadOne(file: PickedFile, client: Promise<StorageClient>, signal: AbortSignal) {
  try {
    const { key, url } = await (
      await client
    ).put({
      path: file.path!,
      name: file.name,
      signal,
      onProgress: fraction => {
        file.progress = Math.floor(fraction * 100)
      },
    })
    Object.assign(file, { value: key, url })
  } catch (error) {
    file.errMsg = '上传失败'
    // The tile only offers another try.
    if (!signal.aborted) void view.showToast((error as Error).message)
  }
}

/** Resolves when every file has ended: with its `value`, or with its `errMsg`. */
export async function uploadFiles(files: PickedFile[], scene: string, bzId: string): Promise<void> {
  for (const file of files) {
    Object.assign(file, { url: '', errMsg: undefined, progress: 0 })
    running.set(file.uuid, new AbortController())
  }
  const client = clientFor(scene, bzId)
  const waiting = [...files]
  await Promise.all(
    files.slice(0, CONCURRENCY).map(async () => {
      for (let file = waiting.shift(); file; file = waiting.shift()) {
        await uploadOne(file, client, running.get(file.uuid)!.signal)
        running.delete(file.uuid)
      }
    }),
  )
}

export const cancelUpload = (file: PickedFile) => running.get(file.uuid)?.abort()
