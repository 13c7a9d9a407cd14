/** The packaged pictures of the personal centre, the coupons and the rights card. */
import {
  at,
  box,
  centred,
  circle,
  DOWN,
  duo,
  fade,
  FAINT,
  icon,
  INK,
  latin,
  logo,
  player,
  scene,
  spark,
  svg,
  YELLOW,
} from './drawing.mjs'

/**
 * Builds an attribute for the last argument of a shape: 0.16 gives `opacity="0.16"`.
 */
const faint = opacity => `opacity="${opacity}"`
/**
 * Rotates its parts together about the point x, y; positive degrees turn clockwise, so the stamps'
 * -20 leans them to the left. The parts are joined with an empty string because an array put
 * straight into the template would gain commas.
 */
const turned = (degrees, x, y, ...parts) => `<g transform="rotate(${degrees} ${x} ${y})">${parts.join('')}</g>`
/**
 * Emits the gradient together with the circle that uses it. The colour fades to nothing exactly at
 * the circle's edge, so no outline shows. The id must differ from any other gradient in the same
 * picture: the rights card's page uses `light` here beside `g` for its ground.
 */
const glow = (id, x, y, r, colour) =>
  `<radialGradient id="${id}"><stop stop-color="${colour}"/><stop offset="1" stop-color="${colour}" stop-opacity="0"/></radialGradient>` +
  circle(x, y, r, `url(#${id})`)

/**
 * The icon is as large as the canvas, so any margin comes from the icon's own drawing. No colours
 * are passed, which leaves them to the defaults of `duo`.
 */
const entry = name => svg(64, 64, duo(name, 32, 32, 64))
/**
 * The icon of 52 keeps 18 units free on each side of the 88 square; `ground` colours the square
 * and `body` the icon.
 */
const tile = (name, ground, body) => svg(88, 88, box(0, 0, 88, 88, 28, ground), duo(name, 44, 44, 52, body))
/**
 * The fixed body colour keeps the rows of the list alike; a new row needs just an icon name.
 */
const row = name => svg(44, 44, duo(name, 22, 22, 44, '#FFE88A'))

/** The page paints the colours below it: as a picture they would weigh ten times as much. */
const top = emblem =>
  svg(
    750,
    526,
    circle(640, 70, 190, '#fff', faint(0.16)),
    circle(640, 70, 124, '#fff', faint(0.2)),
    `<g opacity=".6">${turned(14, 630, 76, icon(emblem, 630, 76, 116, '#fff'))}</g>`,
    spark(500, 52, 34, '#fff'),
    spark(452, 92, 18, '#fff'),
    spark(722, 30, 20, '#fff'),
  )

/** The mascot with a sign of its rank, at the left of a banner. */
const banner = (from, to, shine, face, sign) =>
  svg(
    702,
    168,
    fade('g', from, to),
    box(0, 0, 702, 168, 0, 'url(#g)'),
    `<path fill="${shine}" opacity=".1" d="M470 0h90L470 168h-90zM584 0h26L520 168h-26z"/>`,
    circle(72, 74, 50, shine, faint(0.16)),
    at(22, 26, 0.5, player(face)),
    sign,
    spark(664, 22, 18, shine),
    spark(22, 26, 14, shine),
  )
/**
 * The pivot 96, 34 is also the icon's centre, so the crown tilts without moving. If one pair of
 * numbers changes, the other must follow. The position is in the banner's own units, and `banner`
 * paints the sign after the mascot, so the crown lies on top of it.
 */
const crown = turned(20, 96, 34, duo('crown-simple', 96, 34, 44, '#FFE2B0', '#B9772B'))

/**
 * Everything turns about 66, 66, the middle of the 132 canvas. The outer ring reaches 62 plus half
 * its stroke, 64 in all, so it stays inside. The nested maps give two rows of three stars, at y 34
 * and 98; the one at x = 66 is 16 wide and its neighbours 11.
 */
const stamp = text =>
  svg(
    132,
    132,
    turned(
      -20,
      66,
      66,
      circle(66, 66, 62, 'none', `stroke="${FAINT}" stroke-width="4"`),
      circle(66, 66, 53, 'none', `stroke="${FAINT}" stroke-width="2" stroke-dasharray="4 5"`),
      centred(text, 66, 76, 28, FAINT),
      ...[34, 98].flatMap(y => [48, 66, 84].map(x => icon('star-fill', x, y, x === 66 ? 16 : 11, FAINT))),
    ),
  )

/**
 * Keys are relative to `static/app-plus/img/`, which pictures.mjs adds when it merges these into
 * its `app` table; a key that also stands further down in that table would be replaced there. Some
 * shapes are meant to run past the canvas and be cut: the box of `rightsCard/card.png` ends at y =
 * 301 on a canvas 264 high, so just its upper corners look round. Each picture becomes a separate
 * SVG document, which is why the gradient id `g` can be used again in every one.
 */
export const mine = {
  'mine/mine_top_bg.png': top('game-controller-fill'),
  'mine/mine_top_bg1.png': top('star-fill'),
  'mine/mine_top_bg2.png': top('crown-simple-fill'),
  'mine/pro_banner.png': banner(
    '#EEF1F7',
    '#D3D9E6',
    '#fff',
    'happy',
    circle(110, 104, 20, '#fff') + duo('lock-simple', 110, 103, 26),
  ),
  'mine/pro_banner1.png': banner(
    '#554A9E',
    '#2B2650',
    '#D9CFFF',
    'happy',
    duo('star', 110, 102, 40, '#A58BFF', '#fff'),
  ),
  'mine/pro_banner2.png': banner('#54432F', INK, '#FFE2B0', 'laughing', crown),
  'mine/mine_logo2.png': svg(188, 248, at(4, 0, 1.8, logo()), latin('Veltorix', 26, 234, 38, INK)),
  'umbrella.png': scene('happy', 'umbrella'),
  'mine/saoma.png': svg(48, 48, icon('scan', 24, 24, 48)),
  'mine/ygame2.png': svg(44, 44, icon('game-controller-fill', 22, 22, 44, '#F58A2B')),

  'mine/mine_icon_01.png': entry('wallet'),
  'mine/mine_icon_18.png': entry('calendar-check'),
  'mine/mine_icon_16.png': entry('receipt'),
  'mine/mine_icon_03.png': entry('ticket'),
  'mine/mine_icon_19.png': svg(64, 64, box(15, 12, 34, 40, 17, YELLOW), duo('headset', 32, 32, 64)),

  'mine/content.png': tile('chats-circle', '#E8F6FE', '#7FD3F7'),
  'mine/achievement.png': tile('trophy', '#FFF7D9', YELLOW),
  'mine/focus.png': tile('heart', '#FFEDF2', '#FF8FAC'),
  'mine/shop_order.png': tile('storefront', '#E4F9F4', '#5EDCC4'),
  'mine/qyCard.png': tile('cardholder', '#F1EDFF', '#B5A1FF'),

  'mine/edit.png': row('pencil-simple-line'),
  'mine/real_name.png': row('identification-card'),
  'mine/teenager.png': row('umbrella'),
  'mine/help.png': row('question'),
  'mine/set.png': row('gear-six'),
  'mine/kf.png': row('chat-circle-dots'),

  'coupon/coupon_yishiyong_icon.png': stamp('已使用'),
  'coupon/coupon_yiguoqi_icon.png': stamp('已过期'),
  'coupon/coupon_yishixiao_icon.png': stamp('已失效'),
  'coupon/coupon_bukeyong_icon.png': stamp('不可用'),
  'coupon/new_title.png': svg(
    640,
    260,
    centred('兑换成功', 320, 76, 64, '#FFF3C4', 'letter-spacing="6"'),
    at(210, 84, 1.1, player('laughing')),
    turned(-22, 150, 200, duo('ticket', 150, 200, 84, '#FF8A66', '#fff')),
    turned(16, 490, 196, duo('gift', 490, 196, 80, '#FF8A66', '#fff')),
    spark(140, 54, 40),
    spark(504, 40, 28),
    spark(570, 130, 34),
    spark(70, 150, 22, '#fff'),
  ),
  'coupon/new_box.png': svg(
    640,
    520,
    fade('g', '#FF7A4D', '#ED3B4A', DOWN),
    box(0, 0, 640, 520, 40, 'url(#g)'),
    ...[250, 170].map(r => circle(320, 40, r, '#fff', faint(0.07))),
    spark(56, 60, 28, '#FFDF3C'),
    spark(590, 76, 20, '#FFDF3C'),
  ),

  'rightsCard/page_bg.png': svg(
    750,
    750,
    fade('g', '#1D1A19', '#4A4038', DOWN),
    box(0, 0, 750, 750, 0, 'url(#g)'),
    `<g opacity=".3">${glow('light', 640, 120, 380, '#E8A64C')}</g>`,
    spark(600, 130, 26, '#FFE2B0'),
    spark(680, 84, 14, '#FFE2B0'),
  ),
  'rightsCard/card.png': svg(
    750,
    264,
    fade('g', '#C58A3E', '#6B4520', 'x2="1" y2=".6"'),
    box(32, 1, 686, 300, 32, 'url(#g)', 'stroke="#FFE2B0" stroke-opacity=".6" stroke-width="2"'),
    `<path fill="#fff" opacity=".08" d="M400 2h90L370 264h-90zM516 2h24L420 264h-24z"/>`,
    ...[92, 68].map(r => circle(596, 104, r, '#FFE2B0', faint(0.12))),
    icon('shield-star-fill', 596, 106, 104, '#FFE2B0'),
    spark(676, 44, 26, '#fff'),
    spark(508, 152, 18, '#fff'),
  ),
}
