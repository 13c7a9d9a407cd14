import { at, circle, faint, line, path, rect, type Canvas, type Palette } from './canvas'
import { dots, hills, peaks } from './nature'

const planet = ({ accent, light }: Palette) =>
  circle(0, 0, 26, accent) +
  path(
    'M-24-10A26 26 0 0 1 24-10Q0-2-24-10M-25 6Q0 16 25 6A26 26 0 0 1 18 19Q0 22-18 19A26 26 0 0 1-25 6',
    light,
    faint(0.5),
  ) +
  line('M-24 8C-52 22-44 28-8 16S52-16 24-8', light, 4)

const ship = ({ land, light }: Palette) =>
  path('M0-16Q10-4 8 12H-8Q-10-4 0-16M-8 4L-16 14H-8M8 4L16 14H8', '#fff') +
  circle(0, -2, 3.5, land[1]) +
  path('M-5 13H5L0 25z', light)

const rock = ({ land }: Palette) =>
  circle(0, 0, 20, land[0]) + circle(-7, -6, 5, land[1]) + circle(8, 3, 4, land[1]) + circle(-3, 10, 3, land[1])

const astronaut = ({ accent, land, light }: Palette) =>
  rect(-15, -8, 30, 20, land[0], 5) +
  line('M-9-2L-21 6M9-2L21-12M-5 14L-9 27M5 14L10 26', '#fff', 8) +
  rect(-11, -8, 22, 26, '#fff', 8) +
  rect(-5, 2, 10, 7, accent, 2) +
  circle(0, -18, 14, '#fff') +
  rect(-10, -25, 20, 14, '#2B2D42', 7) +
  circle(4, -20, 2, light)

function flight({ w, h, u, palette, between }: Canvas) {
  return (
    circle(w * 0.2, h, 62 * u, palette.land[1], faint(0.7)) +
    circle(w * 0.2, h * 1.1, 42 * u, palette.land[0], faint(0.6)) +
    at(w * 0.68, h * 0.36, u * 0.95, planet(palette), -12) +
    at(w * (0.2 + between(0, 10) / 100), h * 0.5, u, ship(palette), 40)
  )
}

function spacewalk({ w, h, u, palette, between }: Canvas) {
  return (
    circle(w * 0.85, h + 20 * u, 62 * u, palette.light, faint(0.2)) +
    circle(w * 0.85, h + 20 * u, 56 * u, palette.accent) +
    at(w * 0.16, h * 0.24, u * 0.45, rock(palette)) +
    at(w * 0.48, h * 0.46, u * 1.05, astronaut(palette), between(-25, 25))
  )
}

function base(canvas: Canvas) {
  const { w, h, u, palette } = canvas
  const { accent, land, light } = palette
  const dome =
    line('M36 0V-34', '#fff', 2) +
    path('M37-34L52-29L37-23z', accent) +
    path('M-26 0A26 26 0 0 1 26 0z', '#fff') +
    rect(-6, -12, 12, 12, accent, 3) +
    [-15, 0, 15].map(x => circle(x, x ? -11 : -19, 3, land[1])).join('') +
    rect(-31, -1, 62, 5, light, 2)
  return (
    at(w * 0.24, h * 0.24, u * 0.45, planet(palette), 14) +
    peaks(canvas, h * 0.48, h * 0.2, land[1], 3) +
    hills(canvas, h * 0.7, h * 0.04, land[0]) +
    at(w * 0.48, h * 0.82, u * 1.05, dome)
  )
}

function station({ w, h, u, palette, between }: Canvas) {
  const { accent, land, light } = palette
  const panel = (x: number) => rect(x, -14, 24, 28, accent, 2) + line(`M${x + 12}-14v28M${x} 0h24`, light, 1)
  const body =
    line('M-20 0H20M0-20V-30', '#fff', 3) +
    panel(-42) +
    panel(18) +
    rect(-10, -21, 20, 42, '#fff', 9) +
    circle(0, -7, 4, land[1]) +
    circle(0, 7, 4, land[1]) +
    circle(0, -31, 3, light)
  return (
    circle(w * 0.5, h + 100 * u, 124 * u, land[1]) +
    circle(w * 0.5, h + 100 * u, 115 * u, land[0]) +
    at(w * 0.5, h * 0.42, u * 0.95, body, between(-25, 25))
  )
}

function asteroids({ w, h, u, palette, between }: Canvas) {
  // prettier-ignore
  const places = [[0.12, 0.24, 0.8], [0.34, 0.12, 0.3], [0.86, 0.76, 1.1], [0.6, 0.88, 0.4], [0.88, 0.2, 0.35]] as const
  return (
    places.map(([x, y, size]) => at(w * x, h * y, u * size, rock(palette), between(0, 360))).join('') +
    at(w * 0.52, h * 0.46, u * 1.3, line('M0 30V60M-8 24V42M8 24V48', palette.light, 2, faint(0.5)) + ship(palette), 55)
  )
}

/** The first game fills the most screens, so its scene has several views. */
export function space(canvas: Canvas) {
  const { w, h, palette, one } = canvas
  const view = one([flight, spacewalk, base, station, asteroids])
  return rect(0, 0, w, h, palette.land[2]) + dots(canvas, 40, h) + view(canvas)
}
