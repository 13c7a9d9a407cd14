/*
 * Builds portraits as SVG text in a square of 100 units from lists of shapes and colours. A seed
 * that leaves 2 when divided by 3 gives an animal, another seed a person, and a generator made
 * from that seed picks the parts. Joining the strings sets the painting order: what comes later
 * covers what came before. The order of the picks matters too, since an added or dropped one
 * shifts those after it and changes the faces of existing seeds.
 */
import { createRandom, type Random } from '../world/random'
import { circle, faint, line, path, rect, svg } from './canvas'

const backgrounds = ['#FFD9A0', '#BFE3F2', '#FFC9C9', '#C9E7C4', '#D9CCF3', '#FFE68A', '#F7C7DD', '#B9E0DA']
const skins = ['#FBDDC5', '#F3C7A2', '#E0A878', '#FFE6D5']
const hairs = ['#3B2F3D', '#6B4433', '#24303F', '#B5654A', '#8A6FB0', '#E8B04B', '#4F7C82']
const shirts = ['#FF8A5C', '#4E9BD1', '#5CB07B', '#F2C038', '#8C7AE6', '#E26D8F', '#2E4A62']
const ink = '#3A3140'

/** Hair behind the head and in front of it. */
const cuts: ((hair: string) => [behind: string, front: string])[] = [
  hair => ['', path('M25 46Q22 20 50 19T75 46Q70 33 56 33Q40 36 33 32Q28 38 25 46', hair)],
  hair => [
    path('M24 44Q20 16 50 16T76 44V72Q68 78 66 60H34Q32 78 24 72z', hair),
    path('M27 44Q30 22 50 23T73 44Q66 31 50 31T27 44', hair),
  ],
  hair => [circle(50, 15, 9, hair), path('M26 44Q24 19 50 19T74 44Q62 29 50 30T26 44', hair)],
  hair => [
    circle(24, 40, 10, hair) + circle(76, 40, 10, hair),
    path('M26 45Q24 19 50 19T74 45Q70 30 50 35Q30 30 26 45', hair),
  ],
  hair => ['', path('M24 44L22 28L31 30L32 17L43 23L52 13L58 23L70 18L69 30L78 30L75 46Q70 34 50 34T24 44', hair)],
  hair => [path('M22 46Q20 18 50 18T78 46V62H22z', hair), path('M28 45V33Q50 24 72 33V45Q66 38 50 38T28 45', hair)],
]
/**
 * Finished strings, since they use the fixed ink colour; hair and accessories are functions
 * because their colour is picked later. The radii 2.8 and 2.6 both end up as 3, as circle rounds
 * them.
 */
const eyes = [
  circle(40, 49, 2.8, ink) + circle(60, 49, 2.8, ink),
  line('M36 50q4-5 8 0M56 50q4-5 8 0', ink, 3),
  circle(40, 49, 2.6, ink) +
    circle(60, 49, 2.6, ink) +
    `<g fill="none" stroke="${ink}" stroke-width="2"><circle cx="40" cy="49" r="8"/><circle cx="60" cy="49" r="8"/><path d="M48 48h4"/></g>`,
]
const mouths = [
  line('M44 60q6 6 12 0', ink, 3),
  path('M43 59h14q-1 8-7 8t-7-8', '#C9525C'),
  line('M46 60q4 3 8 0', ink, 3),
]
const extras = [
  () => '',
  () => '',
  (colour: string) =>
    line('M25 46Q25 17 50 17T75 46', colour, 5) + rect(19, 42, 10, 17, colour, 5) + rect(71, 42, 10, 17, colour, 5),
  (colour: string) => path('M26 33Q28 14 50 14T74 33z', colour) + rect(24, 30, 62, 6, colour, 3),
]

function person({ one }: Random) {
  const [skin, shirt] = [one(skins), one(shirts)]
  // The cut is picked before the colour, which serves both layers: one lies under the body and
  // head, the other over the face.
  const [behind, front] = one(cuts)(one(hairs))
  return (
    behind +
    path('M14 100Q16 78 38 76H62Q84 78 86 100z', shirt) +
    rect(43, 64, 14, 16, skin, 6) +
    path('M26 46Q26 22 50 22T74 46T50 72T26 46', skin) +
    circle(34, 57, 4, '#F49A8F', faint(0.45)) +
    circle(66, 57, 4, '#F49A8F', faint(0.45)) +
    one(eyes) +
    one(mouths) +
    front +
    one(extras)(one(shirts))
  )
}

/** Ears, then the face above them. */
const animals = [
  (fur: string) =>
    path('M24 44L24 18L42 28zM76 44L76 18L58 28z', fur) + path('M29 34L29 26L36 30zM71 34L71 26L64 30z', '#F7A8A0'),
  (fur: string) =>
    circle(29, 29, 11, fur) + circle(71, 29, 11, fur) + circle(29, 29, 5, '#F7C6B5') + circle(71, 29, 5, '#F7C6B5'),
  (fur: string) =>
    rect(32, 5, 13, 40, fur, 7) +
    rect(55, 5, 13, 40, fur, 7) +
    rect(36, 11, 5, 24, '#F9B8C0', 3) +
    rect(59, 11, 5, 24, '#F9B8C0', 3),
  (fur: string) => path('M22 30Q14 52 26 62L36 34zM78 30Q86 52 74 62L64 34z', fur),
]
const furs = ['#F2A65A', '#A8B0BF', '#FFF9F0', '#8C6A56', '#F5D08A', '#5E6472']

function animal({ one }: Random) {
  const fur = one(furs)
  return (
    path('M20 100Q22 78 50 78T80 100z', one(shirts)) +
    one(animals)(fur) +
    path('M20 52Q20 26 50 26T80 52T50 80T20 52', fur) +
    `<ellipse cx="50" cy="63" rx="15" ry="11" fill="#FFF6EA"/>` +
    circle(37, 50, 3.4, ink) +
    circle(63, 50, 3.4, ink) +
    circle(38, 49, 1, '#fff') +
    circle(64, 49, 1, '#fff') +
    path('M46 57h8l-4 5z', ink) +
    line('M50 62v3M44 67q3 2 6-2q3 4 6 2', ink, 2)
  )
}

/** Head and shoulders, 100 by 100. */
export const figure = (seed: number) => (seed % 3 === 2 ? animal : person)(createRandom(seed * 31 + 5))

export function avatar(seed: number, w: number, h: number) {
  // Taken from the seed itself, so it uses up no pick. Seed 8 gives 8 % 8 = 0, the first colour,
  // and 8 % 3 = 2, an animal.
  const background = backgrounds[seed % backgrounds.length]!
  return svg(
    w,
    h,
    rect(0, 0, 100, 100, background) + circle(80, 18, 26, '#fff', faint(0.25)) + figure(seed),
    '0 0 100 100',
  )
}
