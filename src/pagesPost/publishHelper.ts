import { reactive } from 'vue'
import { videoInfo } from '@shell/media'
import type { UploadTaskItem } from '@/store/upload'
import { pickMedia } from '@/utils/media/pickMedia'
import { tool } from '@/utils/tool'

/** The files of a video post. Each is one live record, shared by the page and the upload task. */

const notUploaded = { progress: 0, uploaded: false, fail: false }

/** Lets the user pick a video. Undefined when they cancel, or after a rejection that has been shown. */
export async function chooseVideoUploadItem(): Promise<UploadTaskItem | undefined> {
  // An iPhone's camera writes .MOV files only.
  const [file] = await pickMedia({ kind: 'video', limit: 1, extensions: ['mp4', 'mov'] })
  if (!file) return undefined
  // A video that this phone can't decode may still play elsewhere.
  const info = await videoInfo(file.path).catch(() => undefined)
  return reactive({
    id: tool.getUUID(),
    type: 'video',
    filePath: file.path,
    fileName: file.name,
    file,
    width: info?.width,
    height: info?.height,
    orientation: info?.orientation,
    duration: info?.duration,
    size: file.size,
    ...notUploaded,
  })
}

export type PosterSource = Pick<UploadTaskItem, 'filePath' | 'file' | 'width' | 'height' | 'size'>

export function createVideoPosterItem({ filePath, file, width, height, size }: PosterSource): UploadTaskItem {
  const id = tool.getUUID()
  const fileName = `${id}_video_poster.jpg`
  return reactive({ id, type: 'video-poster', filePath, fileName, file, width, height, size, ...notUploaded })
}
