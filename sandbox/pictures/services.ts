/*
 * Composes the marketplace's pictures from a scene, figures and text. The seed is split
 * arithmetically: service and poster take the scene from its hundreds and the theme or poster from
 * its last digit, while cover mixes it differently to vary the scene. backdrop draws the scene and
 * placed fits square drawings over it. The order of entries in themes and posters is part of this
 * scheme, since Object.values turns a digit into an entry; moving one changes the pictures of
 * existing seeds.
 */
import { figure } from './avatars'
import { at, circle, createCanvas, fade, faint, n, path, rect, svg } from './canvas'
import { glyph } from './icons'
import { scenes } from './scenes'

// The pictures of the marketplace. A seed names the game in its hundreds and the subject in its units.

export const themes = {
  play: { sign: 'headset', colours: ['#FFB35C', '#FF7F50'], players: 2 },
  rank: { sign: 'trophy', colours: ['#FFD560', '#F7A928'], players: 2 },
  coach: { sign: 'graduation-cap', colours: ['#6FC7F2', '#3F8DE8'], players: 1 },
  guide: { sign: 'compass', colours: ['#7EDBA6', '#35AF86'], players: 1 },
  custom: { sign: 'confetti', colours: ['#B9A3F5', '#8067E0'], players: 3 },
} as const
export type Theme = keyof typeof themes

/**
 * The remainder keeps game numbers within the first twelve scenes, so 14 gives scene 2 and the
 * last two are not used here. The number must be whole and not negative, or the lookup finds no
 * scene.
 */
const backdrop = (game: number, seed: number, w: number, h: number) =>
  scenes[game % 12]!(createCanvas(seed + 600, w, h))

/** A drawing of 100 by 100, scaled to `size` and centred on x, y. */
const placed = (x: number, y: number, size: number, inside: string) =>
  at(x - size / 2, y - size / 2, size / 100, inside)

/** Players in front of a game's scene, under a speech bubble with the service's sign. */
export function service(seed: number, w: number, h: number) {
  // Two digits share a theme: seed 307 ends in 7, and 7 % 5 = 2 gives coach, the same as seed 302.
  const { sign, colours, players } = Object.values(themes)[(seed % 10) % 5]!
  // Three players are drawn smaller so that the row fits the width.
  const size = w * (players === 3 ? 0.46 : 0.56)
  // Spreads the team evenly around the middle, with neighbours overlapping by about a third. With
  // w = 300 and three players, the size is 138 and the centres are near 59, 150 and 241. The
  // centre at h - size / 2 puts the lower edge of each drawing on the bottom of the picture.
  const team = Array.from({ length: players }, (_, i) =>
    placed(w / 2 + (i - (players - 1) / 2) * size * 0.66, h - size / 2, size, figure(seed * 3 + i * 4)),
  )
  // The tail goes down to y = 104, slightly outside the box of 100. The gradient's name must match
  // the one that fade defines when the picture is joined.
  const bubble =
    path('M24 80L16 104L48 94z', '#fff') +
    circle(50, 50, 48, '#fff') +
    circle(50, 50, 41, 'url(#sign)') +
    glyph(sign, 52)
  return svg(
    w,
    h,
    backdrop(Math.floor(seed / 100), seed, w, h) +
      fade('sign', colours, true) +
      team.join('') +
      placed(w * 0.74, h - size - w * 0.1, w * 0.28, bubble),
  )
}

/** A seller's portrait: the figure of the avatar with the same seed, in front of a scene. */
export const cover = (seed: number, w: number, h: number) =>
  svg(
    w,
    h,
    backdrop(seed * 5 + Math.floor(seed / 12), seed, w, h) +
      circle(w / 2, h * 0.62, w * 0.36, '#fff', faint(0.3)) +
      placed(w / 2, h - w * 0.42, w * 0.84, figure(seed)),
  )

/**
 * The sign is handed to glyph, so it must be the name of a known icon.
 */
type Point = [sign: string, heading: string, text: string]

/** At most ten, since a seed names one by a digit. */
export const posters = {
  play: [
    '有人陪,更好玩',
    ['headset', '全程语音', '想聊天就聊天,想安静就安静'],
    ['game-controller', '模式任选', '匹配、活动、小游戏都可以'],
    ['smiley', '不看战绩', '不催、不凶,开心最重要'],
    ['clock', '时间说了算', '从进入游戏开始计时'],
  ],
  rank: [
    '并肩上分',
    ['trophy', '实力认证', '每位vez都通过了段位审核'],
    ['users-three', '本人同行', '只陪打,不代打,不碰你的账号'],
    ['megaphone', '实时指挥', '报点、节奏、决策讲在前面'],
    ['chart-line-up', '赛后复盘', '赢得明白,输得有收获'],
  ],
  coach: [
    '一对一,学得快',
    ['magnifying-glass', '先诊断', '看你打一局,找到最该练的地方'],
    ['graduation-cap', '再讲解', '原理和操作拆开讲,随时提问'],
    ['barbell', '陪你练', '当场练到手熟为止'],
    ['notebook', '有笔记', '课后整理要点,随时翻看'],
  ],
  guide: [
    '跟着走,不迷路',
    ['compass', '路线规划', '按你的进度安排最顺的走法'],
    ['treasure-chest', '一个不漏', '隐藏要素都替你记着'],
    ['eye-slash', '绝不剧透', '惊喜留给你自己发现'],
    ['timer', '省时省力', '半小时顶自己摸索一晚上'],
  ],
  custom: [
    '尽兴玩一场',
    ['calendar-check', '提前预约', '选好日子,时间都留给你'],
    ['users-three', '带上朋友', '一个人来或一群人来都欢迎'],
    ['confetti', '玩法随你', '比赛、整活、打卡都能安排'],
    ['camera', '留个纪念', '结束后送上精彩截图'],
  ],
  steps: [
    '四步开始服务',
    ['chat-circle-dots', '1. 聊一聊', '说说你的区服、段位和想法'],
    ['coins', '2. 下单', '选好规格,V币由平台保管'],
    ['game-controller', '3. 开始服务', 'vez就位,一起进入游戏'],
    ['star', '4. 确认评价', '满意了再确认,别忘了打分'],
  ],
  guarantee: [
    '平台权威保障',
    ['seal-check', '实名签约', '每位vez都经过实名认证与考核'],
    ['shield-check', '付款托管', '服务完成后才会结算给对方'],
    ['arrows-clockwise', '不合拍可换人', '平台匹配的订单可以更换两次'],
    ['headset', '售后有客服', '完成后三天内都可以申请售后'],
  ],
  sellerGuide: [
    '新手接单指引',
    ['user-circle', '完善资料', '封面、语音和标签是第一印象'],
    ['bell', '打开通知', '自由接单请在10分钟内接单'],
    ['camera', '上传凭证', '服务结束后记得上传截图'],
    ['wallet', '坐等结算', '订单完成三天后收入到账'],
  ],
} satisfies Record<string, [title: string, ...Point[]]>
export type PosterName = keyof typeof posters

/**
 * Takes the position first, unlike a usual text helper, and inserts the text unescaped; more must
 * begin with a space.
 */
const words = (x: number, y: number, size: number, fill: string, text: string, more = '') =>
  `<text x="${n(x)}" y="${n(y)}" font-family="sans-serif" font-size="${size}" fill="${fill}"${more}>${text}</text>`
const BOLD = ' font-weight="bold"'

/** A title under a game's scene, and four points on cards. */
export function poster(seed: number, w: number, h: number) {
  const all = Object.values(posters)
  // With eight posters, the digits 8 and 9 start over at the first two. The first element is the
  // title and the rest become cards.
  const [title, ...points] = all[(seed % 10) % all.length]!
  // Uses the stronger second colour of each theme for the icon tiles.
  const tints = Object.values(themes).map(({ colours }) => colours[1])
  const cards = points.map(([sign, heading, text], i) => {
    // Cards start at 420, 570, 720 and 870. At 130 high, the last ends at 1000 in a picture of
    // 1040, so a fifth point would not fit.
    const y = 420 + i * 150
    return (
      rect(32, y, 686, 130, '#fff', 24) +
      placed(102, y + 65, 84, rect(0, 0, 100, 100, tints[(seed + i) % tints.length]!, 28) + glyph(sign, 58)) +
      words(168, y + 56, 32, '#242424', heading, BOLD) +
      words(168, y + 98, 26, '#8E8E93', text)
    )
  })
  // The layout is fixed at 750 by 1040 and the view box scales it to w and h. That is why the
  // scene is drawn at 750 by 340, not at the requested size. The cream shape must follow it to
  // cover its lower edge with a curve. The bar under the title grows by 48 per character: six
  // characters give 288, starting at x = 231.
  return svg(
    w,
    h,
    backdrop(Math.floor(seed / 100), seed, 750, 340) +
      path('M0 270Q375 330 750 270V1040H0z', '#FFF8E1') +
      rect(375 - title.length * 24, 364, title.length * 48, 18, '#FBD11E', 9) +
      words(375, 376, 46, '#242424', title, `${BOLD} text-anchor="middle"`) +
      cards.join(''),
    '0 0 750 1040',
  )
}
