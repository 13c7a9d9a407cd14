import { tool } from '@/utils/tool'

export interface MediaSize {
  width?: number | string
  height?: number | string
}

/** ".jpg" of "a/b.jpg"; nothing for a name without one. */
export const extensionOf = (name: string) => /\.[^./]*$/.exec(name)?.[0] ?? ''

/** Where an object is stored. A picture's size stands in its key: `sizeOfKey` reads it there. */
export function objectKey(dir: string, fileName: string, { width, height }: MediaSize = {}): string {
  const part = (letter: string, value?: number | string) => (value ? `_${letter}${value}` : '')
  return `${dir}${tool.getUUID()}${part('w', width)}${part('h', height)}${extensionOf(fileName)}`
}

/** The size of a stored picture or video, as its key or address tells it. */
export function sizeOfKey(key: string | null | undefined): { width: number; height: number } | undefined {
  const found = /w(\d+)_h(\d+)/.exec(key ?? '')
  return found ? { width: Number(found[1]), height: Number(found[2]) } : undefined
}
