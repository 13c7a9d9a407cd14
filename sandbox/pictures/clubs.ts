/*
 * Draws club pictures from plain shapes and icons: a crest that varies with its seed, and a poster
 * backdrop and a level badge that are the same on every call.
 */
import { at, circle, fade, faint, path, rect, svg } from './canvas'
import { glyph } from './icons'

const SIGNS = ['bird', 'fire', 'sword', 'moon-stars', 'paw-print', 'anchor', 'rocket-launch', 'crown', 'lightning']
const COLOURS = ['#F08A2B', '#3F7DE0', '#E5527A', '#24997A', '#6A55D6', '#39405C', '#D9573F']

/** A club's coat of arms. */
export function crest(seed: number, w: number, h: number) {
  // With 7 colours and 9 signs, a pair returns after 63 seeds. Seed 10 takes colour 3 and sign 1,
  // the fire, drawn in the background's colour on the white shield.
  const colour = COLOURS[seed % COLOURS.length]!
  const shield = path('M50 12L82 24V52Q82 76 50 90Q18 76 18 52V24z', '#fff')
  return svg(
    w,
    h,
    rect(0, 0, 100, 100, colour) + shield + glyph(SIGNS[seed % SIGNS.length]!, 42, colour),
    '0 0 100 100',
  )
}

/**
 * Laid out in 343 by 357 units and output at three times that size. The gradient ends in white, so
 * it meets the white below without an edge.
 */
export const clubPosterBackdrop = () =>
  svg(
    1029,
    1071,
    fade('g', ['#FFE680', '#FFFFFF']) +
      rect(0, 0, 343, 357, '#fff') +
      rect(0, 0, 343, 130, 'url(#g)') +
      circle(310, 10, 62, '#fff', faint(0.3)) +
      at(282, 2, 0.48, glyph('flag-banner', 76, '#FBA31E'), 8) +
      at(18, 272, 0.44, glyph('game-controller', 80, '#FFF0B3'), -14) +
      at(286, 272, 0.44, glyph('trophy', 80, '#FFF0B3'), 14) +
      '<text x="16" y="31" font-family="sans-serif" font-weight="bold" font-size="16" fill="#242424">Veltorix · 俱乐部招募中</text>',
    '0 0 343 357',
  )

/** The poster writes the level on it. */
export const clubLevelBadge = () =>
  svg(162, 54, rect(0, 0, 162, 54, '#2B2622', 27) + at(10, 2, 0.5, glyph('crown-simple', 72, '#FFD58A')))
