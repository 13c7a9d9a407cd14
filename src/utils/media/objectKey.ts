import { tool } from '@/utils/tool'

export interface MediaSize {
  width?: number | string
  height?: number | string
}

/** ".jpg" for "a/b.jpg"; empty for a name without an extension. */
export const extensionOf = (name: string) => /\.[^./]*$/.exec(name)?.[0] ?? ''

/** The bytes of what this run of the app has uploaded, by the id in its key. */
const sizes = new Map<string, number>()
const ID = /[\da-f]{8}(-?[\da-f]{4}){3}-?[\da-f]{12}/g

/** A new storage key. It includes the image's size, for `sizeOfKey`. */
export function objectKey(dir: string, fileName: string, { width, height }: MediaSize = {}, bytes = 0): string {
  const part = (letter: string, value?: number | string) => (value ? `_${letter}${value}` : '')
  const id = tool.getUUID()
  sizes.set(id, bytes)
  return `${dir}${id}${part('w', width)}${part('h', height)}${extensionOf(fileName)}`
}

/** A text with keys in which a file that is uploaded again reads as before: by its bytes, not by the new id. */
export const withoutFileIds = (text: string) => text.replace(ID, id => String(sizes.get(id) ?? id))

/** Reads an image's or video's size from its key or URL. */
export function sizeOfKey(key: string | null | undefined): { width: number; height: number } | undefined {
  const found = /w(\d+)_h(\d+)/.exec(key ?? '')
  return found ? { width: Number(found[1]), height: Number(found[2]) } : undefined
}
