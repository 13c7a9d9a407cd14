/** The packaged pictures of the chat's cards and of the barrage. */
import { at, box, circle, duo, fade, FAINT, GREY, icon, INK, line, mark, spark, svg, TINT, YELLOW } from './drawing.mjs'

const RED = '#ED545F'

const eyes = fill => circle(23, 29, 3.5, fill) + circle(45, 29, 3.5, fill)
/** From very unhappy to delighted. */
const MOODS = [
  fill => eyes(fill) + line('M16 19l11 5M52 19l-11 5M23 50q11 -12 22 0', fill, 3.5),
  fill => eyes(fill) + line('M25 48q9 -7 18 0', fill, 3.5),
  fill => eyes(fill) + line('M25 45h18', fill, 3.5),
  fill => eyes(fill) + line('M24 42q10 10 20 0', fill, 3.5),
  fill =>
    line('M17 29q6 -8 12 0M39 29q6 -8 12 0', fill, 3.5) + `<path fill="${fill}" d="M21 38h26a13 15 0 0 1-26 0z"/>`,
]
const faces = MOODS.flatMap((mood, i) => [
  [`index/customer_icon${i + 1}.png`, svg(68, 68, circle(34, 34, 34, TINT), mood(GREY))],
  [`index/customer_icon${i + 1}_a.png`, svg(68, 68, circle(34, 34, 34, i < 2 ? '#FF9723' : YELLOW), mood(INK))],
])

const seal = y => circle(30, y, 11, YELLOW) + at(21, y - 9, 0.18, mark(INK, INK))
const closed =
  box(0, 0, 60, 76, 8, '#E0343F') +
  `<path fill="#FA5A5F" d="M0 8a8 8 0 0 1 8-8h44a8 8 0 0 1 8 8v16q-30 18-60 0z"/>` +
  seal(33)
const opened =
  `<path fill="#C92A35" d="M0 20L30 -6L60 20V40H0z"/>` +
  box(8, 8, 44, 40, 4, TINT) +
  seal(22) +
  `<path fill="#E0343F" d="M0 20q30 34 60 0v48a8 8 0 0 1-8 8H8a8 8 0 0 1-8-8z"/>`
/** The card's whole background, with the envelope at `x`. */
const packet = (width, x, envelope) =>
  svg(
    width,
    130,
    fade('g', '#FF9A3D', '#F56F3E'),
    box(0, 0, width, 130, 0, 'url(#g)'),
    circle(x + 30, 65, 84, '#fff', 'opacity=".12"'),
    circle(x + 30, 65, 54, '#fff', 'opacity=".2"'),
    at(x, 28, 1, envelope),
  )

export const chatPictures = {
  ...Object.fromEntries(faces),
  'logo.png': svg(100, 100, box(0, 0, 100, 100, 0, YELLOW), at(10, 10, 0.8, mark())),
  'index/evaluate.png': svg(48, 48, duo('thumbs-up', 24, 24, 46)),
  'group/fire.png': svg(19, 24, icon('fire-fill', 9.5, 12, 26, RED)),
  'redpack/redpack_notopen.png': packet(426, 32, closed),
  'redpack/redpack_open.png': packet(426, 32, opened),
  'redpack/redpack_notopen_in.png': packet(414, 332, closed),
  'redpack/redpack_open_in.png': packet(414, 332, opened),
  'chat/file.png': svg(80, 80, duo('file-text', 40, 40, 80)),
  'chat/location.png': svg(
    440,
    160,
    box(0, 0, 440, 160, 0, '#FFF8DF'),
    `<path fill="#BFE8FA" d="M330 0h110v160h-60q-70-70-50-160z"/>`,
    box(20, 70, 96, 70, 18, '#CDEFD8'),
    box(250, 8, 60, 30, 10, '#CDEFD8'),
    line('M0 46L440 66M150 0L130 160M140 122L350 132M290 60L280 160', '#fff', 14),
    `<ellipse cx="220" cy="112" rx="18" ry="6" fill="${FAINT}" opacity=".6"/>`,
    duo('map-pin', 220, 78, 80),
  ),
  'barrage/box.png': svg(160, 160, duo('gift', 80, 84, 108, RED), spark(26, 44, 26), spark(138, 36, 20, '#FF9723')),
  'barrage/cloud.png': svg(200, 88, icon('cloud-fill', 66, 56, 96, '#fff'), icon('cloud-fill', 136, 48, 120, TINT)),
}
