import { readFile } from 'node:fs/promises'
import type { StoredObject } from '../storage'

/** The videos beside this file, which `build/art/videos.mjs` draws. */
type Clip = 'wide' | 'tall'
export const CLIP_SECONDS = 6

export const clipKey = (clip: Clip) => `gen/video/${clip}.mp4`
/** A page that plays the clip, in place of a video site's embedded player. */
export const playerPath = (clip: Clip) => `/sandbox/player/${clip}`

export const isPlayerPath = (path = '') => (['wide', 'tall'] as const).some(clip => playerPath(clip) === path)

/** The clip with this key; nothing for a key that names none. */
export async function readClip(key: string): Promise<StoredObject | undefined> {
  const [, clip] = /^gen\/video\/(wide|tall)\.mp4$/.exec(key) ?? []
  if (!clip) return undefined
  const body = new Blob([await readFile(`sandbox/videos/${clip}.mp4`)])
  return { body, type: 'video/mp4', etag: `"${key}"`, metadata: {} }
}
