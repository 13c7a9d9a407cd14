import { reactive } from 'vue'
import type { LocalFile } from '@shell/files'
import { imageInfo } from '@shell/media'
import { createStorageClient } from '@/utils/media/objectStorage'

export const PICTURES = ['jpg', 'jpeg', 'png'] as const

/** A picture of a form. One that was stored before needs only `url` and `fileId`. */
export interface UploadedImage {
  /** The local path, then the object key. */
  url: string
  /** The object key, once there is one: what the server gets. */
  fileId: string | null
  fileName?: string
  file?: LocalFile
  uploading?: boolean
  /** 0 to 100. */
  progress?: number
  uploadFail?: boolean
  width?: number | 'auto'
  height?: number | 'auto'
}

export const newImage = (file: LocalFile): UploadedImage =>
  reactive({
    url: file.path,
    fileId: null,
    fileName: file.name,
    file,
    uploading: true,
    progress: 0,
    uploadFail: false,
    width: 'auto',
    height: 'auto',
  })

/** What the overlay says meanwhile. One picture needs no count. */
export const uploadTitle = (images: UploadedImage[]) =>
  images.length > 1 ? `图片上传中~ ${images.filter(({ fileId }) => fileId).length}/${images.length}` : '图片上传中~'

/** Uploads an image, updating its record with the progress and finally the key. */
export async function uploadImage(
  image: UploadedImage,
  scene: string,
  bzId: string,
  signal?: AbortSignal,
): Promise<UploadedImage> {
  try {
    const { width = 'auto', height = 'auto' } = (await imageInfo(image.url).catch(() => ({}))) as Partial<UploadedImage>
    Object.assign(image, { width, height })
    const client = await createStorageClient(scene, bzId)
    const { key } = await client.put({
      path: image.url,
      size: { width, height },
      signal,
      onProgress: fraction => {
        image.progress = Math.ceil(fraction * 100)
      },
    })
    return Object.assign(image, { url: key, fileId: key })
  } catch (error) {
    image.uploadFail = true
    throw error
  } finally {
    image.uploading = false
  }
}
