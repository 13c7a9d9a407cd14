/*
 * Draws complete landscapes and interiors as SVG markup for a canvas of any format. A scene takes
 * its colours from the canvas's palette, places things at fractions of w and h, and sizes figures
 * by u. Figures are first drawn around their own origin and then moved and scaled with at. The
 * strings are joined from back to front, so their order decides what hides what. The scenes list
 * at the end fixes the index by which a caller picks one.
 */
import { at, atNight, circle, faint, line, n, path, rect, type Canvas } from './canvas'
import { cloud, dots, hills, peaks, sky, sun, tree, water } from './nature'
import { space } from './space'

/**
 * Returns markup without an svg element around it, so the caller has to supply that. Shapes may
 * run past the canvas and rely on its edge to cut them off.
 */
type Scene = (canvas: Canvas) => string

/**
 * Mist lies between the ridges for depth. The first peaks have their valleys at half the height,
 * just where the first pale band starts; the second have theirs at 0.68, where the next band
 * starts. Drawing the bands last would veil the foreground as well.
 */
const peaksInMist: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: { land, light, accent },
  } = canvas
  // Two birds share one stroke, the second starting at 26, -12 beside the first.
  const birds = line('M0 0q5-6 9 0q5-6 9 0M26-12q4-5 7 0q4-5 7 0', land[2], 2)
  return (
    sky(canvas) +
    circle(w * 0.7, h * 0.28, 10 * u, accent) +
    peaks(canvas, h * 0.3, h * 0.2, land[0], 2) +
    rect(0, h * 0.5, w, h * 0.1, light, 0, faint(0.4)) +
    peaks(canvas, h * 0.48, h * 0.2, land[1], 3) +
    rect(0, h * 0.68, w, h * 0.08, light, 0, faint(0.25)) +
    hills(canvas, h * 0.76, h * 0.08, land[2]) +
    at(w * 0.25, h * 0.25, u * 0.8, birds) +
    [0.08, 0.15, 0.9].map((x, i) => tree(w * x, h * (0.86 + i * 0.03), u * 0.6, land[2])).join('')
  )
}

/**
 * The horizon is at half the height. The road is a trapezoid, 4 units wide there and 90 percent of
 * the width at the bottom, and the car comes last so that it covers the road and its dashes.
 */
const road: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: { land, light, accent },
  } = canvas
  const top = h * 0.5
  const dashes = [0, 1, 2, 3]
    .map(i => {
      // The exponent spreads the dashes for perspective. With h = 400 and top = 200, y is 200,
      // about 233, 281 and 338, so the gaps grow towards the viewer.
      const y = top + (h - top) * (i / 4) ** 1.3
      // Dashes also get longer as they come nearer: 2, 5, 8 and 11 units.
      return `M${n(w / 2)} ${n(y + 3 * u)}v${n((2 + i * 3) * u)}`
    })
    .join('')
  // The origin is the middle of the car, and its wheels end at y = 15, below the point given to
  // at. Lights and wheels follow the body because they lie on top of it.
  const car =
    path('M-20-4Q-18-18-11-19H11Q18-18 20-4z', land[2]) +
    path('M-15-7Q-14-15-10-16H10Q14-15 15-7z', light, faint(0.8)) +
    rect(-24, -6, 48, 15, accent, 5) +
    rect(-21, -1, 9, 4, '#FFE1DC', 2) +
    rect(12, -1, 9, 4, '#FFE1DC', 2) +
    rect(-20, 7, 9, 8, '#222', 2) +
    rect(11, 7, 9, 8, '#222', 2)
  return (
    sky(canvas) +
    sun(canvas, w * 0.5, h * 0.42, 14) +
    hills(canvas, h * 0.4, h * 0.06, land[0]) +
    rect(0, top, w, h, land[1]) +
    path(`M${n(w / 2 - 2 * u)} ${n(top)}h${n(4 * u)}L${n(w * 0.95)} ${n(h)}H${n(w * 0.05)}z`, '#4A4E5C') +
    line(dashes, '#fff', 1.6 * u) +
    at(w * 0.62, h * 0.8, u * 0.75, car)
  )
}

/**
 * Everything below uses the canvas that atNight returns, not the one passed in. Mixing the two
 * would put day colours into the night.
 */
const lighthouse: Scene = day => {
  const canvas = atNight(day)
  const {
    w,
    h,
    u,
    palette: { land, light, accent },
  } = canvas
  // Shared by the tower and the beam, so both move together when it changes.
  const x = w * 0.68
  // The foot is at y = 0 and the lamp fills -59 to -50.
  const tower =
    path('M-9 0L-6-46H6L9 0z', '#fff') +
    path('M-8.2-12L-7.4-22H7.4L8.2-12zM-6.8-32L-6.2-42H6.2L6.8-32z', accent) +
    rect(-8, -50, 16, 4, land[2]) +
    rect(-5, -59, 10, 9, light) +
    path('M-8-59L0-67L8-59z', accent)
  // The beam's tip is 55 units above the tower's foot at 0.72 of the height, which is the middle
  // of the lamp. It fits because the tower is scaled by exactly u; another scale or foot needs the
  // same change here.
  const beam = path(`M${n(x)} ${n(h * 0.72 - 55 * u)}L0 ${n(h * 0.05)}V${n(h * 0.36)}z`, light, faint(0.35))
  // The beam comes before the water and the tower, so the lamp covers its tip. The headland
  // follows the water and gives the tower its ground.
  return (
    sky(canvas) +
    dots(canvas, 26, h * 0.5) +
    sun(canvas, w * 0.82, h * 0.16, 6) +
    beam +
    water(canvas, h * 0.66, land[0]) +
    path(
      `M${n(w * 0.45)} ${n(h)}Q${n(w * 0.52)} ${n(h * 0.74)} ${n(w * 0.62)} ${n(h * 0.71)}H${n(w * 0.76)}Q${n(w * 0.94)} ${n(h * 0.78)} ${n(w)} ${n(h * 0.76)}V${n(h)}z`,
      land[2],
    ) +
    at(x, h * 0.72, u, tower)
  )
}

const pasture: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: { land, accent },
    between,
  } = canvas
  // The legs reach y = 9, so the sheep stands slightly below the point at which it is placed.
  const sheep =
    path('M-14 2a7 7 0 0 1-1-13a8 8 0 0 1 11-6a9 9 0 0 1 13 2a8 8 0 0 1 6 14a6 6 0 0 1-6 4z', '#fff') +
    line('M-8 2v7M6 2v7', '#4B4453', 3) +
    circle(16, -8, 6, '#4B4453') +
    circle(18, -9, 1.2, '#fff')
  // Stands on y = 0 with its pointed top at -30; the small door is drawn last, over the wall.
  const provider = rect(-12, -16, 24, 16, '#FFF8EC') + path('M-16-15L0-30L16-15z', accent) + rect(-3, -9, 7, 9, land[2])
  // The three sheep are staggered at 0.74, 0.84 and 0.74 of the height, and their scale grows from
  // 0.8 to 1.04. The tree's foot varies between 0.70 and 0.75.
  return (
    sky(canvas) +
    cloud(w * 0.3, h * 0.26, u * 0.62) +
    cloud(w * 0.78, h * 0.34, u * 0.45) +
    hills(canvas, h * 0.5, h * 0.08, land[0]) +
    at(w * 0.72, h * 0.58, u * 0.9, provider) +
    hills(canvas, h * 0.6, h * 0.08, land[1]) +
    [0.2, 0.46, 0.8].map((x, i) => at(w * x, h * (0.74 + (i % 2) * 0.1), u * (0.8 + i * 0.12), sheep)).join('') +
    tree(w * 0.07, h * (0.7 + between(0, 5) / 100), u * 0.8, land[2], true)
  )
}

const fort: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: { land, light, accent },
  } = canvas
  // The wall, its battlements and the towers are one outline. The flag's pole starts at the middle
  // tower's top, y = -44.
  const castle =
    path('M-34 0V-30H-28V-25H-22V-30H-16V-22H-8V-44H-3V-39H3V-44H8V-22H16V-30H22V-25H28V-30H34V0z', land[2]) +
    line('M0-44V-62', land[2], 2) +
    path('M0-62L16-57L0-51z', accent) +
    rect(-3, -34, 6, 8, light, 3)
  // The castle reaches 34 to either side, and the nearest people stand at -36 and 40, so they
  // flank it. They share its group and thus its scale.
  const people = [-50, -36, 40, 54].map(x => circle(x, -10, 3, land[2]) + rect(x - 3, -7, 6, 9, land[2], 2)).join('')
  // The ground starts at 0.675 of the height, just above the castle's foot at 0.68. Drawn last and
  // in the same colour, it covers the join and the people's feet.
  return (
    sky(canvas) +
    sun(canvas, w * 0.3, h * 0.3, 12) +
    cloud(w * 0.74, h * 0.24, u * 0.5, '#fff', 0.5) +
    peaks(canvas, h * 0.42, h * 0.16, land[0]) +
    hills(canvas, h * 0.6, h * 0.06, land[1]) +
    at(w * 0.5, h * 0.68, u, castle + people) +
    rect(0, h * 0.675, w, h, land[2])
  )
}

const bamboo: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: { land, accent },
  } = canvas
  // x is the foot and x + lean the top, both as fractions of the width. A leaf at height y has to
  // sit on that slanted line: for x = 0.1 and lean = 0.03, the leaf at y = 0.2 starts at 0.1 +
  // 0.03 * 0.8 = 0.124.
  const stem = (x: number, lean: number) =>
    line(`M${n(w * x)} ${n(h)}L${n(w * (x + lean))} 0`, land[1], 3.4 * u) +
    [0.2, 0.42, 0.66]
      .map(y =>
        path(
          `M${n(w * (x + lean * (1 - y)))} ${n(h * y)}q${n(9 * u)} ${n(-7 * u)} ${n(17 * u)} ${n(2 * u)}q${n(-10 * u)} ${n(2 * u)} ${n(-17 * u)} ${n(-2 * u)}`,
          land[2],
        ),
      )
      .join('')
  // The hat follows the head and covers its upper part; the sword and scarf lie over the robe.
  const fighter =
    path('M0-30Q10-26 13 0H-13Q-10-26 0-30', land[2]) +
    circle(0, -34, 5, '#F6D7BD') +
    path('M-12-36H12L0-45z', land[2]) +
    line('M9-18L32-34', '#fff', 2) +
    path('M-2-24L-22-16L-3-19z', accent)
  // The hill comes after the stems to hide their lower ends, and the fighter after the hill to
  // stand in front of it.
  return (
    sky(canvas) +
    sun(canvas, w * 0.56, h * 0.38, 20) +
    stem(0.1, 0.03) +
    stem(0.2, -0.02) +
    stem(0.92, -0.04) +
    hills(canvas, h * 0.8, h * 0.05, land[2]) +
    at(w * 0.55, h * 0.84, u * 1.1, fighter)
  )
}

/**
 * Skips sky and paints its own three depths of blue, so the palette affects just the jellyfish and
 * the fish here.
 */
const deepSea: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: { accent, light },
    between,
  } = canvas
  const fish = path('M-14 0Q-2-11 13 0Q-2 11-14 0M-11 0L-22-8V8z', accent) + circle(6, -2, 1.6, '#fff')
  // The t command mirrors the first curve's control point, which bends the weed the other way. The
  // four plants grow from 36 to 48 units in height.
  const weed = [0.06, 0.13, 0.85, 0.93]
    .map((x, i) =>
      line(
        `M${n(w * x)} ${n(h)}q${n(8 * u)} ${n(-12 * u)} 0 ${n(-22 * u)}t0 ${n((-14 - i * 4) * u)}`,
        '#1E7F7A',
        3.4 * u,
      ),
    )
    .join('')
  const jelly =
    path('M-16 0Q-16-22 0-22T16 0Q8-5 0 0Q-8-5-16 0', light, faint(0.85)) +
    line('M-10 2q4 10-1 20M0 2q4 12-1 24M10 2q4 10-1 20', light, 2, faint(0.6))
  // The faint shafts of light lie above the water layers but below the animals. The fish vary by
  // up to 9 percent of the height around the middle and alternate between scales 0.6 and 0.95.
  return (
    rect(0, 0, w, h, '#2F7FA8') +
    path(`M0 ${n(h * 0.45)}Q${n(w * 0.5)} ${n(h * 0.35)} ${n(w)} ${n(h * 0.5)}V${n(h)}H0z`, '#1F5F88') +
    path(`M0 ${n(h * 0.78)}Q${n(w * 0.5)} ${n(h * 0.7)} ${n(w)} ${n(h * 0.82)}V${n(h)}H0z`, '#164566') +
    path(
      `M${n(w * 0.3)} 0h${n(w * 0.12)}L${n(w * 0.3)} ${n(h)}H0zM${n(w * 0.6)} 0h${n(w * 0.06)}L${n(w * 0.62)} ${n(h)}H${n(w * 0.45)}z`,
      '#fff',
      faint(0.1),
    ) +
    dots(canvas, 14, h, '#CDEFFF', 1.6) +
    weed +
    at(w * 0.72, h * 0.36, u * 1.1, jelly) +
    [0, 1, 2, 3]
      .map(i => at(w * (0.22 + i * 0.13), h * (0.5 + between(-9, 9) / 100), u * (0.6 + (i % 2) * 0.35), fish))
      .join('')
  )
}

/**
 * The suits are outlines around the origin, about 10 units up and down, so one card function can
 * place any of them at two sizes.
 */
const hearts = 'M0 9C-14-1-9-11-3-10Q0-9 0-6Q0-9 3-10C9-11 14-1 0 9'
const diamonds = 'M0-11L8 0L0 11L-8 0z'
const spades = 'M0-10C14 1 9 9 2 6L4 11H-4L-2 6C-9 9-14 1 0-10'
const clubs = 'M0-11A5 5 0 0 1 4-3A5 5 0 1 1 2 5L4 11H-4L-2 5A5 5 0 1 1-4-3A5 5 0 0 1 0-11'
const cards: Scene = ({ w, h, u, palette: { land, accent, light } }) => {
  // The pivot at 0, 60 lies below the card, whose lower edge is at 26, so different turns spread
  // the cards like a hand. Later cards cover the earlier ones except for their left part with the
  // small suit. The large suit is therefore kept for turns above 20, which is just the last card
  // at 31.
  const card = (suit: string, fill: string, turn: number) =>
    `<g transform="rotate(${turn} 0 60)">${rect(-20, -32, 40, 58, '#fff', 5, ' stroke="#CBD0DC"')}${at(-11, -20, 0.7, path(suit, fill))}${turn > 20 ? at(2, 4, 1.1, path(suit, fill)) : ''}</g>`
  // The inner circle repeats the table's colour, so a chip looks like a ring.
  const chips = [0.16, 0.27, 0.82]
    .map(
      (x, i) =>
        circle(w * x, h * (0.2 + i * 0.05), 6.5 * u, [accent, light, '#fff'][i]!) +
        circle(w * x, h * (0.2 + i * 0.05), 3.6 * u, land[1]),
    )
    .join('')
  return (
    rect(0, 0, w, h, land[2]) +
    `<ellipse cx="${n(w / 2)}" cy="${n(h * 0.5)}" rx="${n(w * 0.62)}" ry="${n(h * 0.58)}" fill="${land[1]}"/>` +
    chips +
    at(
      w * 0.5,
      h * 0.54,
      u * 0.82,
      card(spades, '#2B2D42', -32) +
        card(diamonds, '#E4572E', -11) +
        card(clubs, '#2B2D42', 10) +
        card(hearts, '#E4572E', 31),
    )
  )
}

/**
 * The body reaches down to y = 30 and comes first, so the face covers its top. The ears end at
 * -26.
 */
const catFace = (fur: string, ink = '#3B3345') =>
  path('M-15 30Q-17 6 0 6T15 30z', fur) +
  path('M-21-4L-20-26L-8-17H8L20-26L21-4Q21 13 0 13T-21-4', fur) +
  circle(-9, -4, 2.4, ink) +
  circle(9, -4, 2.4, ink) +
  path('M-2 0H2L0 3z', ink) +
  line('M-4 5Q-2 8 0 5Q2 8 4 5M-25-1l8 1M-25 5l8-2M25-1l-8 1M25 5l-8-2', ink, 1)
/**
 * The counter is drawn after the cat and hides whatever reaches below 0.72 of the height, so the
 * cat seems to stand behind it. The pot follows the counter and stands on it.
 */
const kitchen: Scene = ({
  w,
  h,
  u,
  palette: {
    sky: [blue, pale],
    accent,
    land,
  },
  one,
}) => {
  // The steam is three wavy strokes above the lid, whose upper edge is at -17.
  const pot =
    rect(-20, -14, 40, 22, land[2], 6) +
    rect(-23, -17, 46, 5, land[1], 2) +
    line('M-8-26q-4-6 0-11t0-11M8-26q-4-6 0-11t0-11', '#fff', 3, faint(0.7))
  // Shares the cat's origin and ends at -16, so it sits between the ears; it is joined after the
  // face to lie on top.
  const hat = path('M-7-16Q-16-26-6-29Q0-35 6-29Q16-26 7-16z', '#fff')
  return (
    rect(0, 0, w, h, '#FFF1DC') +
    rect(w * 0.1, h * 0.12, 40 * u, 32 * u, blue, 3 * u) +
    rect(w * 0.1, h * 0.12 + 20 * u, 40 * u, 12 * u, pale, 0) +
    line(`M${n(w * 0.1 + 20 * u)} ${n(h * 0.12)}v${n(32 * u)}`, '#fff', 2 * u) +
    rect(w * 0.6, h * 0.24, w * 0.34, 2.4 * u, '#C99A6B') +
    [0.65, 0.74, 0.84]
      .map((x, i) => rect(w * x, h * 0.24 - 11 * u, 7 * u, 11 * u, [accent, land[1], '#F5C16C'][i]!, 2 * u))
      .join('') +
    at(w * 0.42, h * 0.58, u * 1.15, catFace(one(['#F2A65A', '#8D99AE', '#B98B6D'])) + hat) +
    rect(0, h * 0.72, w, h, '#D9A679') +
    rect(0, h * 0.72, w, 3 * u, '#BF8756') +
    at(w * 0.78, h * 0.72, u * 0.9, pot)
  )
}

const train: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: { land, light, accent },
  } = canvas
  // x is the left edge of a coach 44 wide. The calls at -48, -95 and -142 are 47 apart, which
  // leaves gaps of 3.
  const coach = (x: number) =>
    rect(x, -22, 44, 20, accent, 4) +
    rect(x, -9, 44, 3, '#fff', 0, faint(0.6)) +
    [6, 18, 30].map(window => rect(x + window, -18, 8, 7, light, 2)).join('') +
    circle(x + 10, 0, 4, '#2B2D42') +
    circle(x + 34, 0, 4, '#2B2D42')
  // The chimney spans x 27 to 33 and ends at y = -28. The smoke in the scene uses its middle, 30,
  // so the two must change together.
  const engine =
    path('M0-2V-26H16V-18H34Q42-18 42-2z', land[2]) +
    rect(4, -22, 8, 8, light, 2) +
    rect(27, -28, 6, 11, land[2]) +
    circle(10, 0, 5, '#2B2D42') +
    circle(30, 0, 5, '#2B2D42')
  // The second puff is higher, larger and fainter than the first and lies 8 units further back, so
  // the smoke trails behind the engine. The ground comes before the train, which keeps the wheels
  // visible.
  return (
    sky(canvas) +
    sun(canvas, w * 0.24, h * 0.42, 12) +
    cloud(w * 0.74, h * 0.22, u * 0.5, '#fff', 0.6) +
    hills(canvas, h * 0.48, h * 0.08, land[0]) +
    hills(canvas, h * 0.58, h * 0.06, land[1]) +
    circle(w * 0.5 + 30 * u, h * 0.72 - 38 * u, 5 * u, '#fff', faint(0.7)) +
    circle(w * 0.5 + 22 * u, h * 0.72 - 46 * u, 7 * u, '#fff', faint(0.45)) +
    rect(0, h * 0.72, w, h, land[2]) +
    at(w * 0.5, h * 0.71, u, engine + coach(-48) + coach(-95) + coach(-142))
  )
}

const robot: Scene = canvas => {
  const {
    w,
    h,
    u,
    palette: {
      sky: [dark],
      land,
      light,
      accent,
    },
  } = canvas
  // The torso is drawn before the chest panel, and the legs before the feet, because the later
  // parts overlap them.
  const body =
    rect(-15, -62, 30, 20, '#EEF1F6', 5) +
    rect(-11, -56, 22, 7, '#2B2D42', 3) +
    circle(-4, -52.5, 2, accent) +
    circle(5, -52.5, 2, accent) +
    line('M10-62L16-72', '#EEF1F6', 3) +
    path('M-22-38H22L16-6H-16z', accent) +
    rect(-7, -32, 14, 10, light, 3) +
    rect(-36, -38, 12, 30, '#C9CFDA', 5) +
    rect(24, -38, 12, 30, '#C9CFDA', 5) +
    rect(-15, -4, 11, 24, '#C9CFDA', 3) +
    rect(4, -4, 11, 24, '#C9CFDA', 3) +
    rect(-19, 17, 17, 7, '#EEF1F6', 3) +
    rect(2, 17, 17, 7, '#EEF1F6', 3)
  // Subtracting 2 units centres a beam 4 units wide on its position. The beams end at 0.76 of the
  // height, where the floor begins.
  const beams = [0.08, 0.3, 0.7, 0.92].map(x => rect(w * x - 2 * u, 0, 4 * u, h * 0.76, land[1])).join('')
  return (
    rect(0, 0, w, h, land[2]) +
    circle(w / 2, h * 0.46, 44 * u, dark, faint(0.5)) +
    beams +
    line(`M0 ${n(h * 0.12)}H${n(w)}`, light, 1.6 * u, faint(0.7)) +
    rect(0, h * 0.76, w, h, land[1]) +
    `<ellipse cx="${n(w / 2)}" cy="${n(h * 0.82)}" rx="${n(34 * u)}" ry="${n(6 * u)}" fill="${land[2]}"/>` +
    at(w / 2, h * 0.64, u * 0.78, body)
  )
}

/**
 * As in the lighthouse, all parts must use the night canvas. The rows go from the tallest at the
 * back to the lowest in front.
 */
const skyline: Scene = day => {
  const canvas = atNight(day)
  const {
    w,
    h,
    u,
    palette: { land, light },
    between,
  } = canvas
  // low and high are heights in percent of the canvas. A value of 40 with h = 1000 gives a roof at
  // y = 600, and 9 buildings on a width of 900 are 100 wide each.
  const row = (fill: string, low: number, high: number, count: number) => {
    let d = `M0 ${n(h)}`
    for (let i = 0; i < count; i++) d += `V${n(h * (1 - between(low, high) / 100))}H${n((w * (i + 1)) / count)}`
    return path(`${d}V${n(h)}z`, fill)
  }
  // Windows start at 78 percent of the height or lower. The front row is at least 22 percent high,
  // so its roofs are never below that line and no window hangs in the sky.
  const windows = Array.from(
    { length: 30 },
    () => `M${n((between(2, 98) / 100) * w)} ${n((h * between(78, 97)) / 100)}v${n(2 * u)}`,
  ).join('')
  return (
    sky(canvas) +
    sun(canvas, w * 0.75, h * 0.22, 8) +
    row(land[0], 34, 62, 9) +
    row(land[1], 26, 48, 7) +
    row(land[2], 22, 30, 6) +
    line(windows, light, 2 * u)
  )
}

/**
 * Takes the palette's two sky colours for the wall and the screen, so the interior still follows
 * the game's colours.
 */
const desk: Scene = ({
  w,
  h,
  u,
  palette: {
    sky: [wall, screen],
    land,
    accent,
    light,
  },
}) => {
  // The stand ends at y = 4. The ridge on the screen starts and ends at its side edges, 38 to
  // either side.
  const monitor =
    rect(-42, -56, 84, 50, '#2B2D42', 4) +
    rect(-38, -52, 76, 42, screen, 2) +
    path('M-38-18L-16-36L0-22L18-40L38-20V-10H-38z', land[1]) +
    circle(20, -42, 4, accent) +
    path('M-6-6H6L10 4H-10z', '#2B2D42')
  const pad =
    path('M-14-6Q0-10 14-6Q22 10 15 10Q11 10 8 4H-8Q-11 10-15 10Q-22 10-14-6', '#fff') +
    circle(9, -1, 2, accent) +
    line('M-11-1h5M-8.5-3.5v5', '#2B2D42', 2)
  const cup = rect(-8, -16, 16, 16, accent, 3) + line('M8-12q7 0 7 4t-7 4', accent, 3)
  // The table top starts at 0.7 of the height, and the monitor, pad and cup are placed below that
  // line so that they stand on it.
  return (
    rect(0, 0, w, h, wall) +
    circle(w * 0.14, h * 0.2, 9 * u, light, faint(0.5)) +
    rect(0, h * 0.7, w, h, '#C99A6B') +
    rect(0, h * 0.7, w, 2.4 * u, '#B07F51') +
    at(w * 0.5, h * 0.72, u, monitor) +
    at(w * 0.3, h * 0.86, u * 0.9, pad, -8) +
    at(w * 0.84, h * 0.8, u, cup) +
    tree(w * 0.1, h * 0.72, u * 0.7, land[2], true)
  )
}

/** In the order of the games; the last two are from outside them. */
export const scenes: Scene[] = [
  space,
  peaksInMist,
  road,
  lighthouse,
  pasture,
  fort,
  bamboo,
  deepSea,
  cards,
  kitchen,
  train,
  robot,
  skyline,
  desk,
]
