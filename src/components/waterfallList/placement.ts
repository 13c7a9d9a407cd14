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

/** The room for a picture over a column: its own shape, but neither flat nor towering. */
export function imageHeight(width: number, key?: string): number {
  const size = sizeOfKey(key)
  const own = size ? Math.round(((width * size.height) / size.width) * 100) / 100 : Infinity
  return Math.min(476, Math.max(260, own))
}

export interface Place {
  column: number
  left: number
  top: number
}

/**
 * Puts card after card under the column that ends first, the left one of equals. A card that has its column keeps it: when one
 * grows or goes, those below it move up or down and never aside. Heights and places are in px, `unit` is one layout unit.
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
