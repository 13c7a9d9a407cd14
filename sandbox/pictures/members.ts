/*
 * Maps picture names to functions that draw the member programme's SVG images. For a given level,
 * drawings reads its colours and returns a set of closures whose names end in the level code.
 * memberPictures merges those sets for the keys of levelColours and adds one lock that belongs to
 * no level. Nothing is drawn until an entry is called, so a new level needs just its row of
 * colours to get the whole set.
 */
import type { MvLevelCode } from '../../src/api/member'
import { at, circle, fade, faint, path, rect, svg } from './canvas'
import { glyph } from './icons'

/** A level's light ground, its dark texts and the colour between them. */
export const levelColours: Record<MvLevelCode, { title: string; ground: string; text: string; fill: string }> = {
  M1: { title: '启程', ground: '#C4E7F9', text: '#2F5D78', fill: '#5BB0DA' },
  M2: { title: '铜辉', ground: '#F5D0B8', text: '#7A4226', fill: '#D08455' },
  V1: { title: '蓝钻', ground: '#B1D6FF', text: '#24508F', fill: '#4A8FE8' },
  V2: { title: '青玉', ground: '#B4F1EB', text: '#0D5F5A', fill: '#21B8AC' },
  V3: { title: '曜金', ground: '#FFD8B0', text: '#84450A', fill: '#F0932B' },
  V4: { title: '紫晶', ground: '#DAC7FF', text: '#52338C', fill: '#8E68E0' },
  V5: { title: '星耀', ground: '#B1B5CD', text: '#2A2F4A', fill: '#565E8C' },
}

/**
 * The text goes into the markup unescaped, so it must not hold "<" or "&". With y as the baseline,
 * x is the left end unless more changes the anchor.
 */
const words = (text: string, x: number, y: number, size: number, fill: string, more = '') =>
  `<text x="${x}" y="${y}" font-family="sans-serif" font-weight="bold" font-size="${size}" fill="${fill}"${more}>${text}</text>`
/**
 * Starts with a space because words puts it straight after the closing quote of fill.
 */
const centred = ' text-anchor="middle"'

const mark = (level: string) =>
  svg(
    184,
    84,
    fade('g', ['#8F99FF', '#5866FE']) +
      rect(0, 2, 184, 80, 'url(#g)', 40) +
      at(12, 7, 0.7, glyph('crown-simple', 68)) +
      words(level, 120, 58, 44, '#fff', centred),
  )

/**
 * Drawn in a 100 by 100 box with x, y as its upper left corner, then scaled: size 128 gives 1.28.
 * In the title picture, 494 + 128 = 622 brings it flush with the right edge.
 */
const crown = (x: number, y: number, size: number, fill: string) =>
  at(x, y, size / 100, circle(50, 50, 50, fill) + circle(50, 50, 41, '#fff', faint(0.25)) + glyph('crown-simple', 62))

const drawings = (level: MvLevelCode) => {
  const { title, ground, text, fill } = levelColours[level]
  return {
    [`${level}`]: () => mark(level),
    [`icon-${level}`]: () => svg(240, 240, crown(0, 0, 240, fill)),
    // The replace changes just the first "<g " in the glyph's markup, which makes the big crown
    // faint. It depends on at writing its group with exactly that beginning.
    [`page-${level}`]: () =>
      svg(
        750,
        1624,
        fade('g', [ground, '#FFFFFF']) +
          rect(0, 0, 750, 1624, 'url(#g)') +
          circle(690, 120, 260, '#fff', faint(0.3)) +
          circle(40, 420, 180, '#fff', faint(0.25)) +
          at(470, 120, 2.6, glyph('crown-simple', 90, fill), 14).replace('<g ', `<g opacity=".16" `),
      ),
    [`title-${level}`]: () =>
      svg(
        622,
        128,
        words(level, 0, 92, 96, text) + words(`${title}会员`, 184, 88, 40, text) + crown(494, 0, 128, fill),
      ),
    // Both ornaments mirror each other around x = 311: the bars span 60 to 144 and 478 to 562.
    [`privileges-${level}`]: () =>
      svg(
        622,
        64,
        words(`${level}会员特权`, 311, 44, 34, text, centred) +
          path('M150 32l14-8v16zM472 32l-14-8v16z', fill) +
          rect(60, 31, 84, 2, fill) +
          rect(478, 31, 84, 2, fill),
      ),
    // SVG text does not wrap, so the three lines are separate texts with baselines at 58, 106 and
    // 154.
    [`intro-${level}`]: () =>
      svg(
        622,
        196,
        rect(0, 0, 622, 196, ground, 24, faint(0.45)) +
          ['成长值由游戏内的活跃与充值累积', '达到要求后等级自动提升，特权即刻生效', '更多说明请查看成长值规则']
            .map((line, i) => words(line, 32, 58 + i * 48, 26, text))
            .join(''),
      ),
    [`tab-${level}`]: () => svg(112, 56, fade('g', [fill, text], true) + rect(0, 0, 112, 56, 'url(#g)', 28)),
  }
}

/** The member programme's pictures below "static/img/member/", without their ending. */
export const memberPictures: Record<string, () => string> = {
  ...Object.assign({}, ...(Object.keys(levelColours) as MvLevelCode[]).map(drawings)),
  lock: () => svg(64, 64, circle(50, 50, 50, '#242424', faint(0.55)) + glyph('lock-simple', 60), '0 0 100 100'),
}
