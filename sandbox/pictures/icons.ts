/*
 * Draws game logos and small app icons, and supplies the white or coloured glyphs that other
 * pictures place on their shapes. Logos and icons put a glyph over a slanted gradient with pale
 * circles; the glyph comes from an icon set that is read once and then shared by all calls.
 */
import { createRequire } from 'node:module'
import { circle, fade, faint, rect, svg } from './canvas'

let set: { icons: Record<string, { body: string }> } | undefined

/** A filled icon of the app's icon set in white, `size` of 100 wide and centred. */
export function glyph(name: string, size: number, fill = '#fff') {
  // Loaded on the first call and kept, so importing this module does not read the set. The require
  // is synchronous, which lets glyph return a plain string.
  set ??= createRequire(import.meta.url)('@iconify-json/ph/icons.json') as NonNullable<typeof set>
  // Names are given without the -fill ending. An unknown name yields an empty group instead of an
  // error, so the picture appears without its icon.
  const body = set.icons[`${name}-fill`]?.body.replaceAll('currentColor', fill) ?? ''
  // The icons are drawn on a grid of 256 units. Size 62 moves the group to 19, 19 and scales it by
  // 0.242, which centres it on 50, 50.
  return `<g transform="translate(${50 - size / 2} ${50 - size / 2})scale(${(size / 256).toFixed(3)})">${body}</g>`
}

/** The games' marks, in their order. */
const marks: [name: string, from: string, to: string][] = [
  ['planet', '#6A5AE0', '#2B2A6B'],
  ['mountains', '#5DBB8A', '#1F6F63'],
  ['steering-wheel', '#FF7A59', '#C92C4B'],
  ['lighthouse', '#F6A94A', '#7B4B94'],
  ['cow', '#8FD6F5', '#4C9BE0'],
  ['crosshair', '#F2A03D', '#B8452F'],
  ['sword', '#5B6275', '#23283A'],
  ['fish', '#3FC1C9', '#17607F'],
  ['spade', '#E25563', '#8A2346'],
  ['cat', '#FFC95C', '#F08A4B'],
  ['train-simple', '#C98A5A', '#6E4634'],
  ['robot', '#7D8CF0', '#3B4BB3'],
]

export function logo(seed: number, w: number, h: number) {
  const [name, from, to] = marks[seed % marks.length]!
  return svg(
    w,
    h,
    fade('g', [from, to], true) +
      rect(0, 0, 100, 100, 'url(#g)') +
      circle(86, 12, 34, '#fff', faint(0.14)) +
      circle(10, 96, 26, '#000', faint(0.1)) +
      glyph(name, 62),
    '0 0 100 100',
  )
}

const colours: [string, string][] = [
  ['#FFB35C', '#FF7F50'],
  ['#6FC7F2', '#3F8DE8'],
  ['#7EDBA6', '#35AF86'],
  ['#FF9AA8', '#F0607E'],
  ['#B9A3F5', '#8067E0'],
  ['#A9B4F7', '#7480E8'],
  ['#FFD560', '#F7A928'],
  ['#74D7D2', '#2FA6B0'],
]
/** Entries of the home page in their order, then what else needs a small mark. */
const signs: Record<number, string> = {
  0: 'headset',
  1: 'hand-heart',
  2: 'clipboard-text',
  3: 'confetti',
  4: 'shopping-bag',
  5: 'television-simple',
  6: 'trophy',
  7: 'users-three',
  8: 'crown-simple',
  9: 'calendar-star',
  10: 'circles-three',
  11: 'magnifying-glass',
  12: 'medal-military',
  13: 'chats-circle',
  20: 'bell',
  21: 'megaphone',
  22: 'chat-circle-dots',
  40: 'medal',
  41: 'gift',
  42: 'ticket',
  43: 'coins',
  44: 'star',
  90: 'seal-check',
}

export function icon(seed: number, w: number, h: number) {
  // The colour wraps around but the sign is looked up by the exact seed. Seed 44 gives colour 44 %
  // 8 = 4 and the star; seed 14 has no entry and gets the sparkle on colour 6.
  const colour = colours[seed % colours.length]!
  return svg(
    w,
    h,
    fade('g', colour, true) +
      rect(0, 0, 100, 100, 'url(#g)', 28) +
      circle(84, 10, 36, '#fff', faint(0.16)) +
      glyph(signs[seed] ?? 'sparkle', 58),
    '0 0 100 100',
  )
}
