/** The pictures of the pages on which red packets are sent, opened and shared. */
import { at, box, circle, duo, fade, FAINT, icon, INK, line, mark, player, spark, svg, YELLOW } from './drawing.mjs'

/**
 * Unpacked by position, so the order of the values matters.
 */
const [RED, DEEP, LIGHT, CREAM] = ['#ED545F', '#D93A45', '#F87079', '#FFE9B8']
/**
 * Gradient attributes that run the colours from top to bottom; without them an SVG gradient goes
 * from left to right.
 */
const down = 'x2="0" y2="1"'

/**
 * `size` is the diameter on a grid of 32, so 64 doubles the drawing, and x and y give the upper
 * left corner.
 */
const coin = (x, y, size) =>
  at(x, y, size / 32, circle(16, 16, 16, '#FEB010'), circle(16, 15, 14, YELLOW), at(5, 5, 0.22, mark(INK, INK)))

/** A closed packet with the flap's edge at `flap`. */
const envelope = (width, height, flap, ...parts) =>
  svg(
    width,
    height,
    fade('body', RED, DEEP, down),
    fade('flap', LIGHT, RED, down),
    box(0, 0, width, height, 32, 'url(#body)'),
    `<path fill="${INK}" opacity=".12" d="M0 ${flap - 52}Q${width / 2} ${flap + 76} ${width} ${flap - 52}V${flap - 90}H0z"/>`,
    `<path fill="url(#flap)" d="M0 32a32 32 0 0 1 32-32H${width - 32}a32 32 0 0 1 32 32V${flap - 60}Q${width / 2} ${flap + 60} 0 ${flap - 60}z"/>`,
    ...parts,
  )

/**
 * Keys are relative to `static/app-plus/img/`. The third number given to `envelope` is the flap's
 * lowest point, in the middle; at the sides the edge is 60 higher. For 360 the curve starts at
 * 300, bends towards 420 and so passes through 360. Extra parts are painted over flap and body.
 * `redpack/share_bg.png` keeps its coins above y = 312 and from 1330 down, which leaves the middle
 * free and transparent.
 */
export const redPacketPictures = {
  'redpack/redpsm.png': envelope(588, 706, 360, spark(84, 196, 28, CREAM), spark(508, 168, 36, CREAM)),
  'redpack/red_btn.png': svg(
    400,
    344,
    fade('g', '#FFDF3C', '#FEB010', down),
    circle(200, 178, 104, INK, 'opacity=".12"'),
    circle(200, 172, 104, CREAM),
    circle(200, 172, 92, 'url(#g)'),
    at(140, 112, 1.2, mark(INK, INK)),
  ),
  'redpack/bestIcon.png': svg(28, 28, duo('crown-simple', 14, 14, 28)),
  'redpack/detail_top.png': svg(
    750,
    277,
    fade('g', LIGHT, RED, down),
    `<path fill="url(#g)" d="M0 0H750V217Q375 337 0 217z"/>`,
    line('M-20 60Q180 150 375 60T770 60', '#fff', 40, 'opacity=".08"'),
    at(318, 124, 0.57, player()),
    coin(196, 128, 44),
    coin(514, 112, 56),
    coin(108, 176, 30),
    spark(262, 122, 22, CREAM),
    spark(472, 186, 26, CREAM),
    spark(628, 186, 20, CREAM),
  ),
  'redpack/share_bg.png': svg(
    750,
    1624,
    coin(60, 240, 72),
    coin(610, 190, 96),
    coin(40, 1330, 96),
    coin(620, 1380, 64),
    spark(180, 200, 40, CREAM),
    spark(540, 1400, 48, CREAM),
  ),
  'redpack/share_card.png': envelope(
    658,
    913,
    430,
    at(249, 400, 0.8, player('laughing')),
    coin(180, 500, 52),
    coin(420, 480, 64),
  ),
  'share/redpack.png': svg(
    200,
    200,
    box(0, 0, 200, 200, 0, CREAM),
    at(
      58,
      40,
      2.1,
      box(0, 0, 40, 56, 6, RED),
      `<path fill="${LIGHT}" d="M0 6a6 6 0 0 1 6-6h28a6 6 0 0 1 6 6v14q-20 14-40 0z"/>`,
    ),
    coin(80, 78, 40),
  ),
  'set_edit.png': svg(36, 36, icon('pencil-simple', 18, 18, 36, FAINT)),
}
