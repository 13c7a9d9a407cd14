import { encode } from 'uqr'
import { svg } from './canvas'

/** A code that scans. There is no contact behind it, so it only holds a line of text. */
export function qr(seed: number, w: number, h: number) {
  const { data, size } = encode(`Veltorix sandbox contact ${seed}`, { border: 2 })
  const path = data.flatMap((row, y) => row.map((isDark, x) => (isDark ? `M${x} ${y}h1v1h-1z` : ''))).join('')
  const inside = `<rect width="${size}" height="${size}" fill="#fff"/><path d="${path}" fill="#242424" shape-rendering="crispEdges"/>`
  return svg(w, h, inside, `0 0 ${size} ${size}`)
}
