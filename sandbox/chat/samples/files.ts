import type { StoredObject } from '../../storage'
import clip from './clip.webm?inline'

export const CLIP = 'gen/file/clip.webm'
export const NOTES = 'gen/file/notes.txt'

const file = (key: string, type: string, content: BlobPart): [string, StoredObject] => [
  key,
  { body: new Blob([content]), type, etag: `"${key}"`, metadata: {} },
]

/** The files of the sample messages, by key. */
export const sampleFiles = new Map([
  file(CLIP, 'video/webm', Buffer.from(clip.split(',')[1]!, 'base64')),
  file(NOTES, 'text/plain; charset=utf-8', '第一关：先清小怪。\n第二关：躲开红圈。\n第三关：先开左边的门。\n'),
])
