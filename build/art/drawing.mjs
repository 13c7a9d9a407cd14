import { createRequire } from 'node:module'
import { readFileSync } from 'node:fs'
import opentype from 'opentype.js'

export const YELLOW = '#FBD11E'
export const INK = '#242424'
export const GREY = '#8E8E93'
export const FAINT = '#BDBDC8'
export const TINT = '#FFF3C4'

const { icons } = createRequire(import.meta.url)('@iconify-json/ph/icons.json')
const barlow = opentype.parse(
  Uint8Array.from(
    readFileSync(new URL('node_modules/@fontsource/barlow/files/barlow-latin-700-normal.woff', import.meta.url)),
  ).buffer,
)

/** An SVG sized in layout units. */
export const svg = (width, height, ...parts) => ({
  width,
  height,
  text: `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${parts.join('')}</svg>`,
})
export const at = (x, y, scale, ...parts) => `<g transform="translate(${x} ${y}) scale(${scale})">${parts.join('')}</g>`
export const circle = (x, y, r, fill, more = '') => `<circle cx="${x}" cy="${y}" r="${r}" fill="${fill}" ${more}/>`
export const box = (x, y, width, height, r, fill, more = '') =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${r}" fill="${fill}" ${more}/>`
export const line = (d, stroke, width, more = '') =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round" ${more}/>`
/** For `fade`: from top to bottom. */
export const DOWN = 'x2="0" y2="1"'
export const fade = (id, from, to, way = 'x2="1" y2="0"') =>
  `<linearGradient id="${id}" ${way}><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`
export const words = (text, x, y, size, fill, more = '') =>
  `<text x="${x}" y="${y}" font-family="Noto Sans CJK SC" font-size="${size}" fill="${fill}" ${more}>${text}</text>`
export const centred = (text, x, y, size, fill, more = '') =>
  words(text, x, y, size, fill, `text-anchor="middle" font-weight="bold" ${more}`)
export const latin = (text, x, y, size, fill) =>
  `<path fill="${fill}" d="${barlow.getPath(text, x, y, size).toPathData(1)}"/>`

/** An icon of the set, centred on x and y. */
export const icon = (name, x, y, size, fill = INK) =>
  at(x - size / 2, y - size / 2, size / 256, icons[name].body.replaceAll('currentColor', fill))
/** The style of larger icons: dark outlines over a coloured fill. */
export const duo = (name, x, y, size, body = YELLOW, lines = INK) =>
  at(
    x - size / 2,
    y - size / 2,
    size / 256,
    icons[`${name}-duotone`].body
      .replaceAll('currentColor', lines)
      .replace(/<path([^>]*?)(?: fill="[^"]*")?([^>]*?) opacity="\.2"/, `<path fill="${body}"$1$2`),
  )

/** A V with its arms up and a dot for a head, 100 wide and high. */
export const mark = (fill = INK, dot = '#fff') =>
  `<path fill="${fill}" d="M24 28H40L50 58L60 28H76L57 76H43z" stroke="${fill}" stroke-width="4" stroke-linejoin="round"/>${circle(76, 20, 6, dot)}`
export const logo = (r = 22) => box(0, 0, 100, 100, r, YELLOW) + mark()

const FACES = {
  happy: circle(74, 96, 8, INK) + circle(126, 96, 8, INK) + line('M86 116q14 14 28 0', INK, 6),
  puzzled: circle(74, 96, 8, INK) + circle(126, 92, 8, INK) + line('M88 120h24', INK, 6),
  asleep: line('M64 96q10 8 20 0M116 96q10 8 20 0', INK, 6) + circle(100, 120, 6, INK),
  sad: circle(74, 98, 8, INK) + circle(126, 98, 8, INK) + line('M86 124q14 -12 28 0', INK, 6),
  laughing:
    line('M64 100q10 -14 20 0M116 100q10 -14 20 0', INK, 6) + `<path fill="${INK}" d="M84 116h32a16 18 0 0 1-32 0z"/>`,
  angry: circle(74, 100, 8, INK) + circle(126, 100, 8, INK) + line('M62 80l22 9M138 80l-22 9M88 126h24', INK, 6),
}
/** The mascot, 200 by 200. */
export const player = (face = 'happy') =>
  [
    box(30, 44, 140, 130, 62, YELLOW),
    circle(58, 116, 9, '#FF9723', 'opacity=".45"'),
    circle(142, 116, 9, '#FF9723', 'opacity=".45"'),
    line('M32 100v-6a68 68 0 0 1 136 0v6', INK, 12),
    box(16, 88, 26, 44, 13, INK),
    box(158, 88, 26, 44, 13, INK),
    FACES[face],
  ].join('')

export const spark = (x, y, size, fill = YELLOW) =>
  at(x, y, size / 20, `<path fill="${fill}" d="M0-10Q1.5-1.5 10 0Q1.5 1.5 0 10Q-1.5 1.5-10 0Q-1.5-1.5 0-10z"/>`)
/** The mascot beside an icon, 450 by 315. */
export const scene = (face, thing) =>
  svg(
    450,
    315,
    `<path fill="${TINT}" d="M60 190C30 110 110 40 200 60S340 20 390 110S400 270 300 270S90 280 60 190z"/>`,
    `<ellipse cx="225" cy="272" rx="150" ry="12" fill="${INK}" opacity=".08"/>`,
    at(95, 84, 1, player(face)),
    circle(322, 208, 64, '#fff'),
    duo(thing, 322, 208, 88),
    spark(86, 92, 26),
    spark(352, 82, 34),
    spark(392, 170, 18, '#FF9723'),
    circle(58, 232, 6, FAINT),
    circle(300, 52, 5, FAINT),
  )
