import { readFile } from '../files'
import { upload } from '../network'
import { ChatError, type MessageContent } from './service'

const MAX_SIZE = 100 * 1024 * 1024
const UPLOAD_TIMEOUT = 10 * 60_000

type Progress = (fraction: number) => void

const isLocal = (url: string) => url.startsWith('blob:')

export function hasLocalFiles({ type, payload }: MessageContent): boolean {
  if (type === 'TIMImageElem') return payload.ImageInfoArray.some(({ URL }) => isLocal(URL))
  return (type === 'TIMSoundElem' || type === 'TIMVideoElem' || type === 'TIMFileElem') && isLocal(payload.url)
}

/** Uploads a local file and returns its URL. */
async function uploadFile(path: string, service: string, signature: string, onProgress?: Progress): Promise<string> {
  const file = await readFile(path)
  if (file.size > MAX_SIZE) throw new ChatError(7005, '文件大小超出了限制')
  const reply = await upload({
    url: `${service}/files`,
    file,
    headers: { Authorization: signature },
    timeout: UPLOAD_TIMEOUT,
    onProgress,
  }).catch(() => undefined)
  const { url, message } = (reply?.data ?? {}) as { url?: string; message?: string }
  if (reply?.status !== 200 || !url) throw new ChatError(2803, message || '文件上传失败,请稍后重试')
  return url
}

/** Uploads a message's local files and returns its content with their URLs. */
export async function uploadAttachments(
  content: MessageContent,
  service: string,
  signature: string,
  onProgress?: Progress,
): Promise<MessageContent> {
  const address = async (path: string, progress?: Progress) =>
    isLocal(path) ? uploadFile(path, service, signature, progress) : path
  switch (content.type) {
    case 'TIMImageElem': {
      const sizes = content.payload.ImageInfoArray
      const URL = await address(sizes[0]?.URL ?? '', onProgress)
      return { ...content, payload: { ImageInfoArray: sizes.map(size => ({ ...size, URL })) } }
    }
    case 'TIMSoundElem':
    case 'TIMVideoElem':
    case 'TIMFileElem': {
      const { payload } = content
      const poster = payload.poster && (await address(payload.poster))
      return { ...content, payload: { ...payload, poster, url: await address(payload.url, onProgress) } }
    }
    default:
      return content
  }
}
