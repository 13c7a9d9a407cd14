/*
 * Draws shop products and benefit cards from a seed, which selects list entries by remainder.
 * goods combines two lists of different length, while card and cardback share face, so the same
 * seed gives front and back matching colours and the same sign. All of them are laid out in a
 * fixed box that the view box fits to the requested size.
 */
import { at, circle, fade, faint, rect, svg } from './canvas'
import { glyph } from './icons'

/**
 * The position decides which seed shows which product, so inserting an entry changes existing
 * pictures.
 */
const GOODS = [
  'gift',
  'coins',
  'treasure-chest',
  'ticket',
  't-shirt',
  'coffee',
  'game-controller',
  'backpack',
  'headphones',
  'book-open',
  'flask',
  'medal',
]
const tints: [pale: string, light: string, deep: string][] = [
  ['#FFF3D1', '#FFD560', '#F08A2B'],
  ['#E1F1FF', '#8FCBF7', '#3F7DE0'],
  ['#FFE6EA', '#FFA9B8', '#E5527A'],
  ['#E0F7EC', '#8FDDB8', '#24997A'],
  ['#ECE7FF', '#B9A9F7', '#6A55D6'],
]

/** A product on a stand. Every twelve seeds, the same things come in other colours. */
export function goods(seed: number, w: number, h: number) {
  // Product and colours repeat at different intervals, 12 and 5. Seeds 1 and 13 both show coins,
  // but with tints 1 and 3; the same pair returns after 60 seeds.
  const [pale, light, deep] = tints[seed % tints.length]!
  return svg(
    w,
    h,
    rect(0, 0, 100, 100, pale) +
      circle(50, 47, 35, light, faint(0.45)) +
      `<ellipse cx="50" cy="82" rx="27" ry="4" fill="${deep}" opacity=".16"/>` +
      at(0, -2, 1, glyph(GOODS[seed % GOODS.length]!, 54, deep)) +
      at(70, 8, 0.22, glyph('sparkle', 70, light)) +
      at(8, 60, 0.16, glyph('star-four', 60, light)),
    '0 0 100 100',
  )
}

const faces: [from: string, to: string, sign: string][] = [
  ['#7C6CF0', '#3A3591', 'planet'],
  ['#3FAE85', '#1B6660', 'mountains'],
  ['#F08A3C', '#C2402F', 'crosshair'],
  ['#4FA0EE', '#3550C2', 'lightning'],
  ['#E8658F', '#8E44B8', 'medal'],
  ['#4D5573', '#1F2336', 'trophy'],
]

/**
 * Draws the shared ground and leaves the rest to decorate, which receives the sign chosen by the
 * seed and returns markup in the 686 by 390 box. Its result comes last and lies over the rings.
 */
function face(seed: number, w: number, h: number, decorate: (sign: string) => string) {
  const [from, to, sign] = faces[seed % faces.length]!
  // The larger ring reaches x = 810 and is cut off at the card's right edge.
  const rings = [250, 180].map(radius => circle(560, 150, radius, '#fff', faint(0.07))).join('')
  return svg(
    w,
    h,
    fade('g', [from, to], true) + rect(0, 0, 686, 390, 'url(#g)') + rings + decorate(sign),
    '0 0 686 390',
  )
}

/** A benefit card as it is offered. Its lower left stays free for the button. */
export const card = (seed: number, w: number, h: number) =>
  face(
    seed,
    w,
    h,
    sign =>
      at(410, 70, 2.4, glyph(sign, 90, '#FFE9A8')) +
      '<g fill="#fff" font-family="sans-serif"><text x="56" y="130" font-size="56" font-weight="bold">专属权益卡</text>' +
      '<text x="56" y="186" font-size="28" opacity=".85">开通即享游戏好礼</text></g>',
  )

/** Behind the holder's details. */
export const cardback = (seed: number, w: number, h: number) =>
  face(seed, w, h, sign => `<g${faint(0.16)}>${at(470, 0, 2, glyph(sign, 90))}</g>`)
