import { at, circle, fade, faint, path, svg } from './canvas'
import { glyph } from './icons'

const HEXAGON = 'M50 3L91 26V74L50 97L9 74V26z'

/** Two levels share a colour. */
const tiers: [string, string][] = [
  ['#7EDBA6', '#35AF86'],
  ['#6FC7F2', '#3F8DE8'],
  ['#B9A3F5', '#8067E0'],
  ['#FFC44D', '#F58A2B'],
  ['#FF8A7A', '#E0343F'],
]

/** The seed is the level, from 1. */
export const level = (seed: number, w: number, h: number) =>
  svg(
    w,
    h,
    fade('g', tiers[Math.ceil(seed / 2) - 1] ?? tiers[0]!) +
      path(HEXAGON, 'url(#g)') +
      at(9, 9, 0.82, path(HEXAGON, 'none', ' stroke="#fff" stroke-width="3" opacity=".5"')) +
      `<text x="49" y="66" text-anchor="middle" font-family="sans-serif" font-weight="bold" font-style="italic" font-size="44" fill="#fff">${seed}</text>`,
    '0 0 100 100',
  )

const emblems = [
  'hand-waving',
  'pen-nib',
  'chat-circle-dots',
  'star',
  'users-three',
  'flag-banner',
  'film-slate',
  'rocket-launch',
]
/** A title without levels, then bronze, silver and gold. */
const metals: [string, string][] = [
  ['#9BE3C4', '#2FA38F'],
  ['#F2BE96', '#B06A3B'],
  ['#E4EAF5', '#8794B3'],
  ['#FFE58A', '#F09A1E'],
]

/** A medal on a ribbon. The seed's tens choose the emblem, its last digit the metal. */
export function title(seed: number, w: number, h: number) {
  const [light, dark] = metals[(seed % 10) % metals.length]!
  return svg(
    w,
    h,
    fade('g', [light, dark]) +
      path('M30 66L20 94L34 90L42 100L50 76L58 100L66 90L80 94L70 66z', '#ED545F') +
      circle(50, 43, 41, 'url(#g)') +
      circle(50, 43, 33, dark) +
      circle(50, 43, 33, 'none', ` stroke="#fff" stroke-width="1.5"${faint(0.6)}`) +
      at(0, -7, 1, glyph(emblems[Math.floor(seed / 10) % emblems.length]!, 40)),
    '0 0 100 100',
  )
}
