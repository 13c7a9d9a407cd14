import type { ChatMessage } from '@/api/chat'
import { rpx } from '@/utils/ui/rpx'
import { view } from '@/utils/ui/viewUtil'
import type { MessageOf } from '../model/message'
import { readElement } from './readElement'

const MAX_SIDE = 400
const MIN_SIDE = 140

/** The box of a picture or video in rpx. Extreme shapes are cropped; an unknown one is square. */
export function mediaSize(width = 0, height = 0) {
  const ratio = width > 0 && height > 0 ? width / height || 1 : 1
  const side = (share: number) => Math.round(Math.max(MIN_SIDE, MAX_SIDE * Math.min(1, share)))
  return { width: side(ratio), height: side(1 / ratio) }
}

export function mediaStyle(width?: number, height?: number) {
  const size = mediaSize(width, height)
  return { width: rpx(size.width), height: rpx(size.height) }
}

/** The third variant of a picture, or the last of fewer. */
export function pictureOf({ payload }: MessageOf<'TIMImageElem'>) {
  const variant = payload.ImageInfoArray.slice(0, 3).at(-1)
  return variant?.URL ? variant : undefined
}

const isShownPicture = ({ type, isRevoked, hasRiskContent }: ChatMessage) =>
  type === 'TIMImageElem' && !isRevoked && !hasRiskContent

/** The pictures to page through from the tapped one; one inside a merged record is shown alone. */
export function albumOf(tapped: MessageOf<'TIMImageElem'>, messages: readonly ChatMessage[]) {
  const album = messages.some(({ ID }) => ID === tapped.ID) ? messages : [tapped]
  const pictures = album
    .filter(isShownPicture)
    .map(readElement)
    .flatMap(message => {
      const url = message.type === 'TIMImageElem' && pictureOf(message)?.URL
      return url ? [{ url, ID: message.ID }] : []
    })
  return { urls: pictures.map(({ url }) => url), current: pictures.findIndex(({ ID }) => ID === tapped.ID) }
}

/** Where a message's file can be fetched; empty for anything but a web address or a file of this phone. */
export function fileAddress(url: string | undefined): string {
  const address = view.getUrl(url)
  if (!address || !URL.canParse(address, location.href)) return ''
  const { protocol, href } = new URL(address, location.href)
  return ['http:', 'https:', 'blob:'].includes(protocol) ? href : ''
}
