import type { PostRecord } from '@/api/post'
import { sizeOfKey } from '@/utils/media/objectKey'

/** Distances are in layout units: 750 make the list's width. */
export interface WaterfallLayout {
  column: number
  gap: number
  leftGap: number
  rightGap: number
}

export const columnWidth = ({ column, gap, leftGap, rightGap }: WaterfallLayout) =>
  Math.floor((750 - (column - 1) * gap - leftGap - rightGap) / column)

/** An image's height in a column: its own aspect ratio, clamped. */
export function imageHeight(width: number, key?: string): number {
  const size = sizeOfKey(key)
  const own = size ? Math.round(((width * size.height) / size.width) * 100) / 100 : Infinity
  return Math.min(476, Math.max(260, own))
}

/**
 * About how high a card will be. The mark of a followed author counts exactly, because a follow adds it to cards that
 * aren't rendered, too.
 */
export function estimatedHeight({ dataType, coverImg, authorInfo }: PostRecord, width: number, isFollowTab = false) {
  const hasMark = dataType !== 'wenda' && authorInfo?.isFollow && !isFollowTab
  return imageHeight(width, coverImg) + 130 + (hasMark ? 44 : 0)
}

export interface Place {
  column: number
  left: number
  top: number
}

/**
 * Places each card in the shortest column, the leftmost on a tie. A card keeps its column, so changes only move the
 * cards below it vertically. Heights and positions are in px; `unit` is one layout unit.
 */
export function placer(layout: WaterfallLayout, unit: number) {
  const ends = Array<number>(layout.column).fill(0)
  const step = columnWidth(layout) + layout.gap
  return {
    ends,
    place({ height, column = ends.indexOf(Math.min(...ends)) }: { height: number; column?: number }): Place {
      const end = ends[column]!
      if (height) ends[column] = end + height + layout.gap * unit
      return { column, left: (column * step + layout.leftGap) * unit, top: end && end + 2 }
    },
  }
}
