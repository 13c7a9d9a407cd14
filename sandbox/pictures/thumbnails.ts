import { renderAsync } from '@resvg/resvg-js'

/** Widths of the image host's thumbnails, by suffix. */
const widths = { avatarthumbnail: 200, listthumbnail: 600, detailthumbnail: 1000, imgpreview: 1600 }
export type ThumbnailSize = keyof typeof widths
export const thumbnailSizes = Object.keys(widths) as ThumbnailSize[]

const MAX_ENTRIES = 3000
const rendered = new Map<string, Promise<Uint8Array<ArrayBuffer>>>()

/**
 * A picture as pixels, as the image host sends it: a phone has far less to do for them than for a drawing. Undefined
 * for one with lettering, since that would need this machine's fonts.
 */
export function thumbnailOf(svg: string, size: ThumbnailSize) {
  if (svg.includes('<text')) return undefined
  const key = size + svg
  const known = rendered.get(key)
  if (known) return known
  const width = Math.min(widths[size], Number(/width="(\d+)"/.exec(svg)?.[1] ?? Infinity))
  const thumbnail = renderAsync(svg, { fitTo: { mode: 'width', value: width }, font: { loadSystemFonts: false } }).then(
    image => new Uint8Array(image.asPng()),
  )
  rendered.set(key, thumbnail)
  if (rendered.size > MAX_ENTRIES) rendered.delete(rendered.keys().next().value!)
  return thumbnail
}
