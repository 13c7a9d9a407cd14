import { at, circle, faint, line, path, rect, svg } from './canvas'
import { glyph } from './icons'

const YELLOW = '#FBD11E'
const INK = '#242424'

const mascot =
  rect(30, 44, 140, 130, YELLOW, 62) +
  [58, 142].map(x => circle(x, 116, 9, '#FF9723', faint(0.45))).join('') +
  line('M32 100v-6a68 68 0 0 1 136 0v6', INK, 12) +
  [16, 158].map(x => rect(x, 88, 26, 44, INK, 13)).join('') +
  [74, 126].map(x => circle(x, 96, 8, INK)).join('') +
  line('M86 116q14 14 28 0', INK, 6)

const spark = (x: number, y: number, scale: number, fill: string) =>
  at(x, y, scale, path('M0-10Q1.5-1.5 10 0Q1.5 1.5 0 10Q-1.5 1.5-10 0Q-1.5-1.5 0-10z', fill))

const subjects: [words: string, icon: string, colour: string][] = [
  ['做任务', 'trophy', '#FF8A3D'],
  ['限时活动', 'gift', '#F0607A'],
  ['会员日', 'crown', '#7B6CE8'],
]

/** The mascot with a caption on a transparent background, for the corner of the home page's header. */
export function sticker(seed: number, w: number, h: number) {
  const [words, icon, colour] = subjects[seed % subjects.length]!
  return svg(
    w,
    h,
    at(84, 4, 0.66, mascot) +
      at(14, 38, 0.7, glyph(icon, 92, colour), -12) +
      spark(84, 26, 1, '#FF9723') +
      spark(212, 30, 0.8, colour) +
      rect(38, 102, 172, 46, colour, 23) +
      `<text x="124" y="135" fill="#fff" font-family="sans-serif" font-weight="bold" font-size="28" text-anchor="middle">${words}</text>`,
    '0 0 234 166',
  )
}
