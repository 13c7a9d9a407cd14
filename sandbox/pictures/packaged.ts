/*
 * Answers a request for a static image by its key with freshly drawn SVG. The pictures table pairs
 * file names with functions, some of them shared helpers called with other colours, glyphs or
 * headings. Benefit logos and member pictures are spread into the same table with their folder and
 * ending added. staticPicture is the way in: it strips the folder from the key, looks up the rest
 * and draws just that picture. The names keep their .png and .jpg endings although the result is
 * SVG markup.
 */
import { at, circle, fade, faint, line, path, rect, svg } from './canvas'
import { clubLevelBadge, clubPosterBackdrop } from './clubs'
import { glyph, icon } from './icons'
import { memberPictures } from './members'

const INK = '#242424'

/**
 * Drawn in a box of 100 that the last argument stretches to 300, so the corner radius of 22 comes
 * out as 66.
 */
const logo = () =>
  svg(
    300,
    300,
    rect(0, 0, 100, 100, '#FBD11E', 22) + path('M24 28H40L50 58L60 28H76L57 76H43z', INK) + circle(76, 22, 6, '#fff'),
    '0 0 100 100',
  )

/** A heading with its words set in two colours, as the first-run guide shows them. */
const heading = (text: string) =>
  svg(
    640,
    120,
    rect(4, 78, text.length * 62, 22, '#FBD11E', 11) +
      `<text x="0" y="88" font-family="sans-serif" font-weight="bold" font-size="62" fill="${INK}">${text}</text>`,
  )

/** Marks of contracted gamers. */
const badge = (name: string, from: string, to: string) =>
  svg(
    96,
    96,
    fade('g', [from, to]) + path('M50 4L88 20V52Q88 80 50 96Q12 80 12 52V20z', 'url(#g)') + glyph(name, 46),
    '0 0 100 100',
  )
const hot = () =>
  svg(
    104,
    64,
    path('M16 0H88a16 16 0 0 1 0 48H30L16 62z', '#ED545F') +
      `<text x="52" y="35" text-anchor="middle" font-family="sans-serif" font-weight="bold" font-style="italic" font-size="30" fill="#fff">HOT</text>`,
  )
/**
 * The two small arcs of radius 8 bend inwards between y = 24 and y = 40 and cut the ticket's
 * notches. Their sweep flag is 0, while the rounded corners have 1; swapping it would turn the
 * notches into bumps.
 */
const afterCoupon = () =>
  svg(
    168,
    64,
    fade('g', ['#FF7A3D', '#FF4515']) +
      path(
        'M10 0H158a10 10 0 0 1 10 10V24a8 8 0 0 0 0 16V54a10 10 0 0 1-10 10H10A10 10 0 0 1 0 54V40a8 8 0 0 0 0-16V10A10 10 0 0 1 10 0z',
        'url(#g)',
      ) +
      `<text x="84" y="46" text-anchor="middle" font-family="sans-serif" font-size="40" fill="#fff">券后价</text>`,
  )

/**
 * The three circles share the centre of the 750 by 1660 picture. Being translucent, they add up
 * towards the middle: the white covers 12 percent in the outer ring, about 23 in the next and
 * about 32 inside. The glyphs come later so that the rings don't pale them.
 */
const couponBackdrop = () =>
  svg(
    750,
    1660,
    fade('g', ['#FFE27A', '#FF8A4C']) +
      rect(0, 0, 750, 1660, 'url(#g)') +
      [620, 520, 430].map(radius => circle(375, 830, radius, '#fff', faint(0.12))).join('') +
      at(40, 290, 1.5, glyph('ticket', 80), -18) +
      at(560, 250, 1.4, glyph('gift', 80), 14) +
      at(320, 300, 0.8, glyph('sparkle', 80)) +
      at(70, 1220, 1.1, glyph('coins', 80), 8) +
      at(560, 1250, 1.2, glyph('confetti', 80), -8),
  )
/** A ticket that sticks out of a red envelope. */
const couponEnvelope = () =>
  svg(
    598,
    665,
    fade('g', ['#FF6A4D', '#ED3B4A']) +
      rect(0, 230, 598, 435, '#C92C3A', 40) +
      rect(44, 0, 510, 520, '#FFFBF2', 32) +
      rect(64, 20, 470, 480, 'none', 20, ' stroke="#FBD11E" stroke-width="3" stroke-dasharray="12 10"') +
      path('M0 360Q299 500 598 360V625a40 40 0 0 1-40 40H40a40 40 0 0 1-40-40z', 'url(#g)') +
      line('M4 362Q299 500 594 362', '#FFDF3C', 8),
  )

/**
 * The box of 100 is enlarged to 192, so the radius of 30 becomes about 58.
 */
const sourceTile = (name: string, colours: [string, string]) =>
  svg(192, 192, fade('g', colours, true) + rect(0, 0, 100, 100, 'url(#g)', 30) + glyph(name, 52), '0 0 100 100')
const headerGlow = () => svg(750, 400, fade('g', ['#FFF0A8', '#FFFFFF']) + rect(0, 0, 750, 400, 'url(#g)'))

/** Behind an issue of the weekly guide. */
const weeklyHeader = () =>
  svg(
    750,
    484,
    fade('g', ['#FFDF3C', '#FFFFFF']) +
      rect(0, 0, 750, 484, 'url(#g)') +
      circle(640, 90, 190, '#fff', faint(0.3)) +
      at(560, 60, 1.3, glyph('game-controller', 80, '#FFE873'), 16),
  )
/** The card around a contact code, which covers the lower square. */
const guideCard = () =>
  svg(
    600,
    800,
    rect(0, 0, 600, 800, '#fff', 40) +
      path('M0 40a40 40 0 0 1 40-40H560a40 40 0 0 1 40 40V210H0z', '#FFDF3C') +
      `<g font-family="sans-serif" text-anchor="middle" fill="${INK}"><text x="300" y="106" font-weight="bold" font-size="46">添加专属小助手</text>` +
      `<text x="300" y="164" font-size="28">签约、接单、提现，都可以问</text><text x="300" y="740" font-size="28">长按识别二维码</text></g>` +
      rect(100, 270, 400, 400, '#F7F9FA', 24),
  )

/**
 * The circle's centre is above the middle: it spans y 12 to 196 and leaves the lowest 52 units to
 * the plain gradient.
 */
const giftTile = () =>
  svg(
    248,
    248,
    fade('g', ['#FFF6DC', '#FFDFA6']) + rect(0, 0, 248, 248, 'url(#g)') + circle(124, 104, 92, '#fff', faint(0.45)),
  )

/**
 * An entry serves both as the glyph's name and as the file name, such as "rights/ticket.png".
 * Renaming one therefore changes the key under which its logo is found.
 */
const BENEFITS = ['ticket', 'crown-simple', 'shield-star', 'headset', 'game-controller', 'trophy', 'gift', 'coins']
/**
 * Glyph and disc share a box of 100, and the disc's radius of 50 makes it touch all four sides;
 * the corners outside it stay transparent.
 */
const benefitLogo = (name: string) =>
  svg(
    160,
    160,
    fade('g', ['#FFEDC9', '#F0BC6C']) + circle(50, 50, 50, 'url(#g)') + glyph(name, 52, '#7A4A16'),
    '0 0 100 100',
  )

/** Static images below "static/img/". */
const pictures: Record<string, () => string> = {
  'share_logo.png': logo,
  'at.png': () => svg(60, 60, glyph('at', 100, INK), '0 0 100 100'),
  'default_game.png': () => icon(44, 176, 176),
  'guide_tit_game.png': () => heading('选择本命游戏'),
  'guide_tit2.png': () => heading('选择你的性别'),
  'guide_tit2_2.png': () => heading('选择你的生日'),
  'guide_tit3.png': () => heading('选择你的标签'),
  'login_bg.png': headerGlow,
  'mine/album.png': () => sourceTile('image', ['#FFDF3C', '#FBA31E']),
  'mine/camera.png': () => sourceTile('camera', ['#6FC7F2', '#3F8DE8']),
  'mine/benefitCar_giftbag_bg.png': giftTile,
  'coupon/coubbg.jpg': couponBackdrop,
  'coupon/coup.png': couponEnvelope,
  'share/gameClubShareBg.png': clubPosterBackdrop,
  'share/gameClubShare_lv.png': clubLevelBadge,
  'post/hot.png': hot,
  'nav_more_icon2.png': () => svg(28, 14, path('M0 14L12 2q2-2 4 0L28 14z', '#fff')),
  'c2c/coupon-ed.png': afterCoupon,
  'contract/identity-icon1.png': () => badge('game-controller', '#FFC44D', '#F58A2B'),
  'contract/identity-icon.png': () => badge('star', '#A58BFF', '#6457C9'),
  ...Object.fromEntries(BENEFITS.map(name => [`rights/${name}.png`, () => benefitLogo(name)])),
  ...Object.fromEntries(Object.entries(memberPictures).map(([name, draw]) => [`member/${name}.png`, draw])),
  'news/news-week-bg.png': weeklyHeader,
  'index/guide-box2.png': guideCard,
  'index/guide-icon.png': () => svg(200, 200, at(0, 0, 1, glyph('hand-pointing', 80, INK)), '0 0 100 100'),
}

/**
 * Returns undefined for a key that has no picture here, so the caller has to handle that case. A
 * known key is drawn anew on each call, as no result is kept.
 */
export function staticPicture(key: string): string | undefined {
  // Removes the folder once, at the start: "static/img/at.png" becomes "at.png", while a key
  // without the folder stays as it is.
  const name = key.replace(/^static\/img\//, '')
  // An unchanged key lacked the folder and is refused, so a bare "at.png" finds nothing.
  // Object.hasOwn keeps inherited names such as "toString" from being taken for a picture.
  return key !== name && Object.hasOwn(pictures, name) ? pictures[name]!() : undefined
}
