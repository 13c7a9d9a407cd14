import Cropper from 'cropperjs'
import 'cropperjs/dist/cropper.css'
import { createTempFile } from '@shell/files'
import { centred, frameIn, scaled, type CropOptions, type Size } from './cropOptions'

/** The largest magnification, from the size at which the picture just covers the frame. */
const MAX_SCALE = 2.5
const JPEG_QUALITY = 0.92

/** Lets the user move and zoom a loaded `image` under a fixed frame, which it always covers. */
export function createCropEngine(image: HTMLImageElement, area: Size, options: CropOptions) {
  const frame = frameIn(area, options)
  const picture = { width: image.naturalWidth, height: image.naturalHeight }
  const ratioToCover = ({ width, height }: Size) => Math.max(width / picture.width, height / picture.height)
  const cover = (size: Size) => centred(scaled(picture, ratioToCover(size)), area)
  const maxRatio = ratioToCover(frame) * MAX_SCALE
  let isReady = false

  const cropper: Cropper = new Cropper(image, {
    viewMode: 1,
    dragMode: 'move',
    autoCrop: false,
    cropBoxMovable: false,
    cropBoxResizable: false,
    toggleDragModeOnDblclick: false,
    guides: false,
    center: false,
    highlight: false,
    background: false,
    responsive: false,
    checkCrossOrigin: false,
    // Browsers apply the EXIF rotation themselves, on the screen and on a canvas.
    checkOrientation: false,
    ready() {
      // The frame can't leave the picture, so the picture fills the area while the frame is placed.
      cropper.setCanvasData(cover(area)).crop().setCropBoxData(frame).setCanvasData(cover(frame))
      isReady = true
    },
    zoom(event) {
      if (event.detail.ratio <= maxRatio) return
      event.preventDefault()
      cropper.zoomTo(maxRatio, { x: area.width / 2, y: area.height / 2 })
    },
  })

  /** The framed part as a temporary file. Drawn in one step: the package would first copy the photo at full size. */
  async function cut(): Promise<string> {
    const { dest, fileType } = options
    const canvas = Object.assign(document.createElement('canvas'), dest)
    const context = canvas.getContext('2d')
    if (!isReady || !context) throw new Error('图片还没有准备好，请稍后再试')
    if (fileType === 'jpg') {
      // Transparent parts would turn black.
      context.fillStyle = '#fff'
      context.fillRect(0, 0, dest.width, dest.height)
    }
    const { left, top, width, height } = cropper.getCanvasData()
    context.imageSmoothingQuality = 'high'
    context.scale(dest.width / frame.width, dest.height / frame.height)
    context.drawImage(image, left - frame.left, top - frame.top, width, height)
    const type = fileType === 'jpg' ? 'image/jpeg' : 'image/png'
    const blob = await new Promise<Blob | null>(done => canvas.toBlob(done, type, JPEG_QUALITY))
    if (!blob) throw new Error('图片裁剪失败，请重试')
    return createTempFile(blob, `cropped.${fileType}`).path
  }

  return { cut, destroy: () => void cropper.destroy() }
}
