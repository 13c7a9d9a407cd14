/*
 * Composes banners and topic pictures, with colours, words and icons chosen by the seed modulo
 * each list's length. A banner also needs a drawing context, because it embeds a whole scene,
 * clipped to a slanted shape beside or below its slogan.
 */
import { at, circle, createCanvas, fade, faint, n, palettes, path, rect, svg } from './canvas'
import { glyph } from './icons'
import { scenes } from './scenes'

const pairs: [string, string][] = [
  ['#FFC44D', '#FF8F5A'],
  ['#6FB8F5', '#5B7FE8'],
  ['#76D5A7', '#2FA38F'],
  ['#F590AE', '#B66BD6'],
  ['#F7B21E', '#EE8A1E'],
  ['#8C9BF5', '#6457C9'],
]
/**
 * The line break splits a slogan into separate text elements, as SVG text does not wrap by itself.
 */
const slogans = [
  '今天也要\n玩得开心',
  '周末组队\n一起出发',
  '会员日\n福利加倍',
  '晒出你的\n高光时刻',
  '新人集合\n老手带飞',
  '限时活动\n等你来拿',
  '和喜欢的人\n开一局',
  '好物上新\n先到先得',
  '先领券\n下单更划算',
  '平台保障\n放心下单',
  '人气vez\n等你来约',
  '点亮等级\n晒出实力',
  '金牌称号\n花落谁家',
  '说出需求\n管家安排',
  '技能上架\n开始接单',
]

/** An advertising banner: text on the left, a game scene on the right. */
export function banner(seed: number, w: number, h: number) {
  const canvas = createCanvas(seed + 400, w, h)
  const [from, to] = pairs[seed % pairs.length]!
  const isWide = w > h * 1.3
  const side = isWide ? w * 0.46 : w
  // The scene gets the narrower width and a unit to match, but goes on with the same palette and
  // generator. At 1000 by 400 the side is 460 wide and u is 4.
  const inside = isWide ? { ...canvas, w: n(side), u: Math.min(side, h) / 100 } : canvas
  // The tighter limit wins: 1000 by 400 allows 76 by height and 75 by width, so the size is 75,
  // with baselines at 168 and 266.
  const size = isWide ? Math.min(h * 0.19, w * 0.075) : Math.min(w, h) * 0.1
  const words = slogans[seed % slogans.length]!.split('\n')
    .map(
      (text, i) => `<text x="${n(w * 0.06)}" y="${n((isWide ? h * 0.42 : h * 0.17) + i * size * 1.3)}">${text}</text>`,
    )
    .join('')
  // Measured from the scene's own left edge, since the group around it is moved first. In the
  // other layout the scene keeps its full size and the cut hides its upper part.
  const cut = isWide ? `M${n(side * 0.2)} 0H${n(side)}V${n(h)}H0z` : `M0 ${n(h * 0.4)}L${n(w)} ${n(h * 0.3)}V${n(h)}H0z`
  return svg(
    w,
    h,
    fade('g', [from, to], true) +
      rect(0, 0, w, h, 'url(#g)') +
      circle(w * 0.1, h, h * 0.5, '#fff', faint(0.14)) +
      circle(w * 0.42, 0, h * 0.3, '#fff', faint(0.12)) +
      `<clipPath id="c"><path d="${cut}"/></clipPath><g transform="translate(${isWide ? n(w - side) : 0})"><g clip-path="url(#c)">${scenes[(seed * 5) % scenes.length]!(inside)}</g></g>` +
      `<g fill="#fff" font-family="sans-serif" font-weight="bold" font-size="${n(size)}">${words}</g>`,
  )
}

const signs = [
  'smiley',
  'camera',
  'question',
  'users-three',
  'mountains',
  'lightning',
  'chat-circle-dots',
  'handshake',
  'cloud-rain',
  'sparkle',
  'house-line',
  'hand-heart',
  'flag-checkered',
  'fish',
  'door-open',
  'moon',
  'music-notes',
  'palette',
  'heart',
]

export function topic(seed: number, w: number, h: number) {
  // The gradient runs from the top of the sky to the middle land colour. Seed 20 takes palette 20
  // % 8 = 4 and sign 20 % 19 = 1, the camera.
  const {
    sky: [from],
    land: [, to],
    light,
  } = palettes[seed % palettes.length]!
  const waves =
    path('M0 74Q25 60 50 74T100 72V100H0z', light, faint(0.35)) +
    path('M0 86Q25 76 50 86T100 84V100H0z', light, faint(0.4))
  return svg(
    w,
    h,
    fade('g', [from, to], true) +
      rect(0, 0, 100, 100, 'url(#g)') +
      circle(18, 20, 20, '#fff', faint(0.2)) +
      waves +
      at(0, -4, 1, glyph(signs[seed % signs.length]!, 46)),
    '0 0 100 100',
  )
}
