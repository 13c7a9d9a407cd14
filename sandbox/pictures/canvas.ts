/*
 * Turns shapes into SVG text and sets up the context that scenes draw with. The helpers return
 * plain strings, which callers join in painting order and pass to svg as the picture's content.
 * Coordinates given as numbers are rounded, while those inside path data stay as the caller wrote
 * them.
 */
import { createRandom, type Random } from '../world/random'

export interface Palette {
  /** The sky, from top to horizon. */
  sky: [string, string]
  /** Land from far to near. */
  land: [string, string, string]
  /** Sun, lamps, windows. */
  light: string
  accent: string
  /**
   * Left out for day. At least one palette must set it, or atNight has nothing to pick from.
   */
  isNight?: boolean
}

/**
 * The order counts: topics take an entry by seed modulo the length, so adding or moving one
 * recolours existing pictures.
 */
export const palettes: Palette[] = [
  { sky: ['#8EC9F5', '#E9F6FF'], land: ['#A9D8C0', '#6DB795', '#3E8A6E'], light: '#FFE9A8', accent: '#FF8A65' },
  { sky: ['#FFB38A', '#FFE8C7'], land: ['#E39A86', '#B46A74', '#6C4560'], light: '#FFF4D6', accent: '#FFCB47' },
  {
    sky: ['#3B3F72', '#8B79B8'],
    land: ['#5B5791', '#3F3D6E', '#27284D'],
    light: '#FFE7A3',
    accent: '#FF9FB2',
    isNight: true,
  },
  {
    sky: ['#17324D', '#3F7C8C'],
    land: ['#2D6470', '#1D4655', '#102B3B'],
    light: '#FFF1B8',
    accent: '#F7B267',
    isNight: true,
  },
  { sky: ['#F7C8D8', '#FFF2EC'], land: ['#D7B7DA', '#A98BC4', '#6F5F9E'], light: '#FFFFFF', accent: '#FF8FA3' },
  { sky: ['#7BD3D0', '#EAFBE8'], land: ['#B9E3A0', '#7CC27B', '#3F8F69'], light: '#FFF6C2', accent: '#FFB84D' },
  { sky: ['#F6D98B', '#FFF6DC'], land: ['#E8B26A', '#C98348', '#7F5236'], light: '#FFFFFF', accent: '#D9573F' },
  {
    sky: ['#232642', '#6C3F73'],
    land: ['#4A2F60', '#33234A', '#1E1733'],
    light: '#FFC857',
    accent: '#5CE1E6',
    isNight: true,
  },
]

/** The drawing context: size, a relative unit and a seeded random generator. */
export interface Canvas extends Random {
  w: number
  h: number
  /** A hundredth of the shorter side. */
  u: number
  palette: Palette
}

/** Whole numbers keep the files small. */
export const n = Math.round

export const createCanvas = (seed: number, w: number, h: number): Canvas => {
  const random = createRandom(seed * 7919 + 13)
  // The palette is the first pick, ahead of those a scene makes. The spread copies own properties
  // only, so the generator's functions must be such and work without this. At 1000 by 500, u is 5.
  return { ...random, w, h, u: Math.min(w, h) / 100, palette: random.one(palettes) }
}

/**
 * Returns a copy. A palette that is already dark stays and costs no pick; otherwise one more pick
 * is made, which shifts the later ones.
 */
export const atNight = (canvas: Canvas): Canvas => ({
  ...canvas,
  palette: canvas.palette.isNight ? canvas.palette : canvas.one(palettes.filter(({ isNight }) => isNight)),
})

/**
 * By default one unit is one pixel. With another box, slice fills the area and crops what
 * overflows: a box of 100 by 100 shown at 300 by 100 is scaled by 3, leaving heights 33 to 67
 * visible.
 */
export const svg = (w: number, h: number, inside: string, box = `0 0 ${w} ${h}`) =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${w}" height="${h}" viewBox="${box}" preserveAspectRatio="xMidYMid slice">${inside}</svg>`

/** A gradient from top to bottom, to be used once in a picture under this name. */
export const fade = (id: string, [from, to]: readonly [string, string], slanted = false) =>
  `<linearGradient id="${id}" x2="${slanted ? 1 : 0}" y2="1"><stop stop-color="${from}"/><stop offset="1" stop-color="${to}"/></linearGradient>`

/**
 * The extra attributes follow a quote directly, so they must begin with a space, as the result of
 * faint does. A radius below 0.5 rounds to 0 and draws nothing.
 */
export const circle = (x: number, y: number, r: number, fill: string, more = '') =>
  `<circle cx="${n(x)}" cy="${n(y)}" r="${n(r)}" fill="${fill}"${more}/>`
export const rect = (x: number, y: number, w: number, h: number, fill: string, r = 0, more = '') =>
  `<rect x="${n(x)}" y="${n(y)}" width="${n(w)}" height="${n(h)}"${r ? ` rx="${n(r)}"` : ''} fill="${fill}"${more}/>`
export const path = (d: string, fill: string, more = '') => `<path d="${d}" fill="${fill}"${more}/>`
export const line = (d: string, stroke: string, width: number, more = '') =>
  `<path d="${d}" fill="none" stroke="${stroke}" stroke-width="${n(width)}" stroke-linecap="round" stroke-linejoin="round"${more}/>`
/** `inside`, drawn around 0,0 in hundredths, at a place of the picture. */
export const at = (x: number, y: number, scale: number, inside: string, turn = 0) =>
  `<g transform="translate(${n(x)} ${n(y)})${turn ? `rotate(${n(turn)})` : ''}scale(${scale.toFixed(2)})">${inside}</g>`
export const faint = (opacity: number) => ` opacity="${opacity}"`
