import { createTempFile } from '@shell/files'
import type { PosterSource } from '../../publishHelper'

const POSTER_SECOND = 0.1

/** Captures a video's poster as a local JPEG file. Rejects when the video can't be decoded, or on abort. */
export async function loadVideo(url: string, signal: AbortSignal): Promise<PosterSource> {
  const video = Object.assign(document.createElement('video'), { muted: true, playsInline: true, preload: 'auto' })
  try {
    await new Promise((resolve, reject) => {
      video.onloadeddata = () => (video.currentTime = POSTER_SECOND)
      video.onseeked = resolve
      video.onerror = () => reject(new Error('unreadable video'))
      signal.addEventListener('abort', () => reject(signal.reason))
      video.src = url
      // iOS decodes nothing until playback starts. A refusal to play is no failure to load.
      video.play().catch(() => {})
    })
    const { videoWidth: width, videoHeight: height } = video
    const canvas = Object.assign(document.createElement('canvas'), { width, height })
    canvas.getContext('2d')?.drawImage(video, 0, 0, width, height)
    const jpeg = await new Promise<Blob | null>(resolve => canvas.toBlob(resolve, 'image/jpeg'))
    if (!jpeg) throw new Error('the video has no picture')
    return { filePath: createTempFile(jpeg, `${Date.now()}.jpeg`).path, width, height, size: jpeg.size }
  } finally {
    video.removeAttribute('src')
    video.load()
  }
}
