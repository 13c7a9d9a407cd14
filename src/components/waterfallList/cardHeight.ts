import type { PostRecord } from '@/api/post'
import { imageHeight } from './placement'

const PADDING = 16
const GAP = 16
const BEST_ANSWER = 4 * 22 + 8 // the label before an answer
/** Each is as wide as it is high. */
const IDEOGRAPH = /[\u3400-\u9fff]/g

/**
 * Computes the heights of cards, so that none has to be rendered to be placed. The figures are those of the cards'
 * styles, in layout units; `unit` is one of them in px. No text of a card has more than two lines, so only those that
 * nearly fill the first one need the font.
 */
export function cardRuler(width: number, unit: number, isFollowTab = false) {
  let canvas: CanvasRenderingContext2D | undefined
  let fontFamily = ''
  const widths = new Map<string, number>()

  function widthOf(text: string, size: number, weight: number): number {
    const key = `${weight} ${size} ${text}`
    const known = widths.get(key)
    if (known !== undefined) return known
    if (!canvas) {
      const element = document.createElement('canvas')
      element.lang = document.documentElement.lang // punctuation has another width in other languages
      canvas = element.getContext('2d')!
      fontFamily = getComputedStyle(document.body).fontFamily
    }
    canvas.font = `${weight} ${size * unit}px ${fontFamily}`
    const measured = canvas.measureText(text).width / unit
    widths.set(key, measured)
    return measured
  }

  function linesOf(text = '', size: number, weight: number, room = width - 2 * PADDING): 0 | 1 | 2 {
    const shown = text.replace(/[ \t\r\n\f]+/g, ' ').replace(/^ | $/g, '')
    if (!shown) return 0
    if (shown.length * size <= room) return 1
    if ((shown.match(IDEOGRAPH)?.length ?? 0) * size > room) return 2
    return widthOf(shown, size, weight) > room ? 2 : 1
  }

  function questionHeight({ title, summary, wendaStatus, wendaAdoptComment, rewardAmount }: PostRecord): number {
    const answerRoom = width - 2 * PADDING - 24 - BEST_ANSWER
    const upper =
      PADDING +
      44 +
      12 +
      32 +
      12 +
      linesOf(title, 28, 600) * 40 +
      (12 +
        (wendaStatus === 'resolved' ? 24 + (linesOf(wendaAdoptComment?.content, 22, 400, answerRoom) || 1) * 32 : 8)) +
      (rewardAmount ? 72 : 24)
    return upper + PADDING + linesOf(summary || title, 24, 400) * 34 + (GAP + 34 + PADDING)
  }

  /** In layout units. */
  return (post: PostRecord): number => {
    const { dataType, adInfo, coverImg, authorInfo, title, summary } = post
    if (dataType === 'wenda') return questionHeight(post)
    if (dataType === 'ad') return adInfo ? imageHeight(width, adInfo.img) : 0
    return (
      imageHeight(width, coverImg) +
      (PADDING + (authorInfo?.isFollow && !isFollowTab ? 28 + GAP : 0)) +
      linesOf(title || summary, 24, 600) * 34 +
      (GAP + 40 + PADDING)
    )
  }
}
