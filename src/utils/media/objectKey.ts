import { tool } from '@/utils/tool'

export interface MediaSize {
  width?: number | string
  height?: number | string
}

/** ".jpg" for "a/b.jpg"; empty for a name without an extension. */
export const extensionOf = (name: string) => /\.[^./]*$/.exec(name)?.[0] ?? ''

/** A new storage key. It includes the image's size, for `sizeOfKey`. */
export function objectKey(dir: string, fileName: string, { width, height }: MediaSize = {}): string {
  const part = (letter: string, value?: number | string) => (value ? `_${letter}${value}` : '')
  return `${dir}${tool.getUUID()}${part('w', width)}${part('h', height)}${extensionOf(fileName)}`
}

/** Reads an image's or video's size from its key or URL. */
export function sizeOfKey(key: string | null | undefined): { width: number; height: number } | undefined {
  const found = /w(\d+)_h(\d+)/.exec(key ?? '')
  return found ? { width: Number(found[1]), height: Number(found[2]) } : undefined
}
