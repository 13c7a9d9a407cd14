/** The packaged pictures of the member programme. */
import { at, box, centred, circle, DOWN, duo, fade, icon, INK, line, player, spark, svg, YELLOW } from './drawing.mjs'

/**
 * Returns markup for one coin, not a whole picture, so several can be joined in one drawing. The
 * parts paint in order: dark disc, lighter face, crown. The face is smaller and raised, which
 * leaves a thick rim below: for r = 40 it has radius 36 and sits 3.2 higher, so the rim is 0.8 at
 * the top and 7.2 at the bottom.
 */
const coin = (x, y, r) =>
  circle(x, y, r, '#F29D1B') + circle(x, y - r * 0.08, r * 0.9, YELLOW) + icon('crown-simple-fill', x, y, r, '#B96D12')

/**
 * Keys are file names below `pagesMvMember/static`, a prefix that pictures.mjs adds, and the
 * ending picks the encoder, so `card-bg.jpg` paints its whole canvas first. In `isClaim.png` the
 * group is opened and closed by separate strings: a part must stay between them to be tilted with
 * the rest.
 */
export const members = {
  'jb.png': svg(
    520,
    240,
    line(
      'M260 200L80 110M260 200L140 40M260 200L260 10M260 200L380 40M260 200L440 110',
      '#FFE99D',
      16,
      'opacity=".55"',
    ),
    at(160, 20, 1, player('laughing')),
    coin(96, 176, 40),
    coin(424, 170, 46),
    coin(44, 96, 22),
    coin(470, 78, 24),
    coin(150, 212, 24),
    coin(372, 216, 22),
    spark(120, 60, 30, '#fff'),
    spark(404, 44, 24, '#fff'),
  ),
  'success-bg.png': svg(
    600,
    320,
    fade('g', '#FFE3BF', '#fff', DOWN),
    box(0, 0, 600, 320, 0, 'url(#g)'),
    circle(40, 20, 120, '#fff', 'opacity=".3"'),
    circle(570, 60, 90, '#fff', 'opacity=".3"'),
  ),
  'success-button.png': svg(
    400,
    88,
    fade('g', '#FF1E00', '#FF8C00'),
    box(0, 0, 400, 88, 44, 'url(#g)'),
    centred('开心收下', 200, 56, 32, '#fff'),
  ),
  'card-bg.jpg': svg(
    686,
    160,
    fade('g', '#FFDCC4', '#FFF8F2', DOWN),
    box(0, 0, 686, 160, 0, 'url(#g)'),
    `<path fill="#fff" opacity=".4" d="M0 0H686V30Q520 110 343 50T0 80z"/>`,
    at(560, 14, 1, icon('gift-fill', 50, 40, 90, '#FFCBA6')),
    spark(60, 40, 26, '#fff'),
    spark(500, 60, 18, '#fff'),
  ),
  'star.png': svg(36, 36, spark(16, 20, 28, '#FF8C00'), spark(30, 7, 11, '#FFB45C')),
  'switch-icon.png': svg(32, 32, icon('arrows-left-right-bold', 16, 16, 30, '#fff')),
  'gift-icon.png': svg(72, 72, duo('gift', 36, 36, 70, '#FF9A6B', '#C7381F')),
  'gift-icon-o.png': svg(88, 88, circle(44, 44, 44, '#FFF0DC'), duo('gift', 44, 44, 56, '#FFB45C', INK)),
  'isClaim.png': svg(
    120,
    120,
    `<g transform="rotate(-18 60 60)">`,
    circle(60, 60, 54, 'none', 'stroke="#fff" stroke-width="4"'),
    circle(60, 60, 46, 'none', 'stroke="#fff" stroke-width="2" stroke-dasharray="4 5"'),
    centred('已领取', 60, 69, 27, '#fff'),
    '</g>',
  ),
}
