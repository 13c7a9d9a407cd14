import type { PictureKind } from '../world/random'
import { avatar } from './avatars'
import { level, title } from './awards'
import { createCanvas, svg } from './canvas'
import { crest } from './clubs'
import { banner, topic } from './covers'
import { icon, logo } from './icons'
import { qr } from './qr'
import { scenes } from './scenes'
import { cover, poster, service } from './services'
import { card, cardback, goods } from './shop'
import { sticker } from './stickers'

/** Post images. Ten seeds form an album, which shares one scene. */
const photo = (seed: number, w: number, h: number) =>
  svg(w, h, scenes[Math.floor(seed / 10) % scenes.length]!(createCanvas(seed, w, h)))
const scene = (seed: number, w: number, h: number) => svg(w, h, scenes[seed % 12]!(createCanvas(seed + 200, w, h)))

const draw: Record<PictureKind, (seed: number, width: number, height: number) => string> = {
  avatar,
  logo,
  scene,
  photo,
  banner,
  sticker,
  topic,
  icon,
  service,
  cover,
  poster,
  qr,
  level,
  title,
  goods,
  card,
  cardback,
  crest,
}

const MAX_ENTRIES = 3000
const drawn = new Map<string, string>()

/** Sides have up to 1999 pixels. Thumbnails of longer ones would take seconds, and gigabytes. */
const KEY = /^gen\/([a-z]+)\/(\d{1,9})(?:_w([1-9]\d{0,2}|1\d{3})_h([1-9]\d{0,2}|1\d{3}))?\.svg$/

/** The SVG for a key; undefined for an unknown key. */
export function drawPicture(key: string): string | undefined {
  const known = drawn.get(key)
  if (known) return known
  const [, kind = '', seed, width = 1000, height = 1000] = KEY.exec(key) ?? []
  if (!Object.hasOwn(draw, kind)) return undefined
  const picture = draw[kind as PictureKind](Number(seed), Number(width), Number(height))
  drawn.set(key, picture)
  if (drawn.size > MAX_ENTRIES) drawn.delete(drawn.keys().next().value!)
  return picture
}
