export interface Size {
  width: number
  height: number
}
interface Rect extends Size {
  left: number
  top: number
}

export interface CropOptions {
  /** Of the result, in pixels. */
  dest: Size
  /** Of the frame, in points. */
  rect?: Size
  fileType: 'jpg' | 'png'
}

declare module '@/utils/bus' {
  interface BusEvents {
    /** A picture was cropped into this temporary file. */
    avatarCropper: (path: string) => void
  }
}

const DEFAULT_SIDE = 200
/** Phones refuse larger canvases. */
const MAX_SIDE = 4096
/** Keeps a fitted frame's line on the screen. */
const MARGIN = 10

function side(text?: string) {
  const length = Math.round(Number(text))
  return length >= 1 && length <= MAX_SIDE ? length : undefined
}

export function readCropOptions(query: Partial<Record<string, string>>): CropOptions {
  const destWidth = side(query.destWidth) ?? DEFAULT_SIDE
  const rectWidth = side(query.rectWidth)
  return {
    dest: { width: destWidth, height: side(query.destHeight) ?? destWidth },
    rect: rectWidth ? { width: rectWidth, height: side(query.rectHeight) ?? rectWidth } : undefined,
    fileType: query.fileType === 'png' ? 'png' : 'jpg',
  }
}

export const scaled = ({ width, height }: Size, scale: number): Size => ({
  width: width * scale,
  height: height * scale,
})

export const centred = (size: Size, area: Size): Rect => ({
  ...size,
  left: (area.width - size.width) / 2,
  top: (area.height - size.height) / 2,
})

/** The frame that was asked for if it fits, else the result's shape as large as the area allows. */
export function frameIn(area: Size, { dest, rect }: CropOptions): Rect {
  if (rect && rect.width <= area.width && rect.height <= area.height) return centred(rect, area)
  const scale = Math.min((area.width - 2 * MARGIN) / dest.width, (area.height - 2 * MARGIN) / dest.height)
  return centred(scaled(dest, scale), area)
}
