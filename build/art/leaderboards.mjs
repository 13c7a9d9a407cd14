/** The pictures of the leaderboards and of a title's stage. */
import { box, circle, DOWN, duo, fade, icon, latin, spark, svg, TINT, YELLOW } from './drawing.mjs'

const METALS = [
  { height: 303, light: '#FFE680', dark: '#F5A81C' },
  { height: 258, light: '#DCE5F7', dark: '#8FA0C4' },
  { height: 242, light: '#FBDCC4', dark: '#D18B58' },
]
const places = METALS.flatMap(({ height, light, dark }, i) => [
  [
    `rk${i + 1}_bg.png`,
    svg(
      186,
      height,
      fade('g', light, '#FFFDF7', DOWN),
      box(0, 0, 186, height, 24, 'url(#g)'),
      spark(24, 36, 20, '#fff'),
      spark(164, 112, 14, '#fff'),
    ),
  ],
  [
    `rk${i + 1}.png`,
    svg(48, 48, icon('crown-simple-fill', 24, 24, 54, dark), latin(String(i + 1), i ? 18.5 : 20, 37, 21, '#fff')),
  ],
])

const beam = (height, points) =>
  svg(
    750,
    height,
    '<linearGradient id="g" x2="0" y2="1"><stop stop-color="#FFF3C4" stop-opacity=".4"/><stop offset=".9" stop-color="#FFF3C4" stop-opacity="0"/></linearGradient>',
    '<filter id="soft" x="-50%" width="200%"><feGaussianBlur stdDeviation="14"/></filter>',
    `<polygon points="${points}" fill="url(#g)" filter="url(#soft)"/>`,
  )

const pictures = {
  ...Object.fromEntries(places),
  'rk_bg.png': svg(
    96,
    96,
    fade('g', TINT, YELLOW, DOWN),
    circle(48, 48, 45, 'none', 'stroke="url(#g)" stroke-width="5"'),
  ),
  'rk_icon_rk.png': svg(60, 61, duo('ranking', 30, 30, 60)),
  'rk_icon_gamer.png': svg(55, 54, duo('users-three', 27, 27, 55)),
  'light_left.png': beam(1622, '0,0 50,0 690,1100 330,1500'),
  'light_right.png': beam(1231, '750,0 700,0 60,950 380,1200'),
  'light_center.png': svg(
    750,
    1145,
    '<radialGradient id="g"><stop stop-color="#FFD866" stop-opacity=".4"/><stop offset="1" stop-color="#FFD866" stop-opacity="0"/></radialGradient>',
    '<ellipse cx="375" cy="560" rx="375" ry="480" fill="url(#g)"/>',
  ),
}

export const leaderboardPictures = Object.fromEntries(
  Object.entries(pictures).map(([name, picture]) => [`pagesGamer/static/images/${name}`, picture]),
)
