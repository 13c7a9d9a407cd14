/*
 * Builds the reusable parts of a landscape as strings of SVG markup, which a scene joins from back
 * to front. Positions are in picture units, while u scales strokes and details to the canvas.
 * Ridges, peaks, dots and glints take their irregular shape from the canvas's between, whereas
 * clouds and trees are fixed drawings around an origin that at moves and scales.
 */
import { at, circle, fade, faint, line, n, path, rect, type Canvas } from './canvas'

/** Pieces that landscapes are put together from. */

export const sky = ({ w, h, palette }: Canvas) => fade('s', palette.sky) + rect(0, 0, w, h, 'url(#s)')

/** Sun or moon with its glow. */
export function sun({ u, palette }: Canvas, x: number, y: number, r = 9) {
  // The radius is in units of u: r = 9 with u = 2 gives a disc of 18 inside a glow of 30.6.
  return circle(x, y, r * u * 1.7, palette.light, faint(0.25)) + circle(x, y, r * u, palette.light)
}

/** Many dots in one stroke. */
export function dots({ w, u, between }: Canvas, count: number, depth: number, colour = '#fff', size = 0.8) {
  // A segment of zero length shows as a dot only when the stroke has round or square caps.
  const d = Array.from({ length: count }, () => `M${between(0, w)} ${between(0, depth)}h0`).join('')
  return line(d, colour, Math.max(2, size * u), faint(0.8))
}

/** A soft ridge over the whole width, filled down to the ground. */
export function hills({ w, h, between }: Canvas, top: number, height: number, fill: string) {
  // The ridge is cut into equal steps, so with 3 waves on a width of 600 the curves end at 200,
  // 400 and 600.
  const waves = between(2, 4)
  const step = w / waves
  let d = `M0 ${n(top + between(0, n(height)))}`
  for (let i = 0; i < waves; i++) {
    // Odd waves sit lower by height, since y grows downwards; this makes the ridge rise and fall.
    const y = top + (i % 2 ? height : 0) + between(0, n(height / 2))
    d += `S${n(step * (i + 0.6))} ${n(y)} ${n(step * (i + 1))} ${n(y + height * 0.3)}`
  }
  return path(`${d}V${n(h)}H0z`, fill)
}

/** A row of peaks. */
export function peaks({ w, h, between }: Canvas, top: number, height: number, fill: string, count = 3) {
  // A landscape format gets one more peak than asked for, so the peaks don't become too broad.
  if (w > h) count++
  const step = w / count
  let d = `M${n(-step / 2)} ${n(h)}`
  // Valleys lie half a step before the summits. With a step of 200 on a width of 600, valleys are
  // at -100, 100, 300 and 500 and summits near 0, 200, 400 and 600, so the row runs past both
  // edges.
  for (let i = 0; i <= count; i++)
    d += `L${n(step * (i - 0.5))} ${n(top + height)}L${n(step * i + between(-9, 9))} ${n(top + between(0, n(height / 2)))}`
  return path(`${d}L${n(w + step)} ${n(h)}z`, fill)
}

const CLOUD = 'M-34 12a13 13 0 0 1 3-26a19 19 0 0 1 35-7a15 15 0 0 1 25 11a11 11 0 0 1 3 22z'
export const cloud = (x: number, y: number, scale: number, fill = '#fff', opacity = 0.9) =>
  at(x, y, scale, path(CLOUD, fill, faint(opacity)))

/** A fir or a round tree, its foot at the given place. */
export function tree(x: number, y: number, scale: number, fill: string, isRound = false) {
  // The trunk spans -12 to 0, and both crowns reach below its top, so no gap shows between them.
  const crown = isRound ? circle(0, -24, 14, fill) : path('M0-48L13-26H7L18-6H-18L-7-26H-13z', fill)
  return at(x, y, scale, rect(-2, -12, 4, 12, '#5B4636') + crown)
}

export function water({ w, h, u, between }: Canvas, top: number, fill: string) {
  // Glints start 4 to 30 units below the surface, which keeps them near the horizon.
  const glints = Array.from(
    { length: 6 },
    () => `M${between(0, w)} ${n(top + between(4, 30) * u)}h${n(between(6, 16) * u)}`,
  ).join('')
  return rect(0, top, w, h - top, fill) + line(glints, '#fff', u, faint(0.3))
}
