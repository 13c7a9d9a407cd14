import { createHash, randomUUID } from 'node:crypto'
import type { Clock } from '../clock'

export interface StoredObject {
  body: Blob
  type: string
  etag: string
  /** "x-cos-meta-..." and their values. */
  metadata: Record<string, string>
}
/** The metadata entry that names the uploader. */
export const OWNER = 'x-cos-meta-gamer-id'

interface Part {
  body: Blob
  etag: string
}
/** A file that comes in parts. */
export interface PartialUpload extends Pick<StoredObject, 'type' | 'metadata'> {
  id: string
  key: string
  begun: Date
  parts: Map<number, Part>
}

export async function etagOf(body: Blob) {
  return `"${createHash('md5')
    .update(Buffer.from(await body.arrayBuffer()))
    .digest('hex')}"`
}

/** The files that people have uploaded, by key. */
export function createStorage(clock: Clock) {
  const objects = new Map<string, StoredObject>()
  const uploads = new Map<string, PartialUpload>()
  return {
    objects,
    uploads,
    begin(key: string, more: Pick<StoredObject, 'type' | 'metadata'>): PartialUpload {
      const upload = { id: randomUUID(), key, begun: new Date(clock.now()), parts: new Map(), ...more }
      uploads.set(upload.id, upload)
      return upload
    },
    /** Joins the listed parts. Returns undefined if one is missing or has another etag. */
    finish(
      { id, key, type, metadata, parts }: PartialUpload,
      named: { number: number; etag: string }[],
    ): StoredObject | undefined {
      const found = named.map(({ number, etag }) => parts.get(number)?.etag === etag && parts.get(number))
      if (!found.length || !found.every(part => part)) return undefined
      const all = found as Part[]
      const etag = `"${createHash('md5')
        .update(all.map(part => part.etag).join())
        .digest('hex')}-${all.length}"`
      const object = { body: new Blob(all.map(({ body }) => body)), type, etag, metadata }
      objects.set(key, object)
      uploads.delete(id)
      return object
    },
  }
}
