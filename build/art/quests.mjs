/** The packaged pictures of the quest pages. */
import { at, box, circle, fade, INK, line, player, spark, svg, words, YELLOW } from './drawing.mjs'

/** The heading above a quest's rewards. */
export const rewardPlate = svg(
  320,
  64,
  fade('g', '#FFDF3C', YELLOW),
  '<path fill="#FFF2BF" d="M24 6H296L320 32L296 58H24L0 32z"/>',
  '<path fill="url(#g)" d="M40 0H280L301 29L280 58H40L19 29z"/>',
  spark(66, 29, 14, '#fff'),
  spark(254, 29, 14, '#fff'),
  words('任务奖励', 160, 39, 27, INK, 'text-anchor="middle" font-weight="700"'),
)

const task = (y, width, isDone) =>
  circle(28, y, 8, isDone ? '#FF9723' : '#E8E8EC') +
  (isDone ? line(`M24 ${y}l3 3l5 -6`, '#fff', 2.5) : '') +
  box(46, y - 4, width, 8, 4, '#E8E8EC')

/** The mascot with a list of tasks. */
export const questScene = svg(
  300,
  262,
  '<radialGradient id="r"><stop stop-color="#FFE98A" stop-opacity=".75"/><stop offset="1" stop-color="#FFE98A" stop-opacity="0"/></radialGradient>',
  '<ellipse cx="180" cy="131" rx="119" ry="125" fill="url(#r)"/>',
  '<ellipse cx="180" cy="218" rx="84" ry="9" fill="#E9C93A" opacity=".35"/>',
  `<g transform="translate(170 70) rotate(8)">`,
  box(0, 0, 96, 124, 12, '#fff', `stroke="${INK}" stroke-width="5"`),
  box(28, -12, 40, 23, 8, YELLOW, `stroke="${INK}" stroke-width="5"`),
  task(36, 36, true),
  task(62, 28, true),
  task(88, 34, false),
  '</g>',
  at(74, 112, 0.6, player()),
  spark(66, 106, 22),
  spark(276, 66, 26, '#FF9723'),
  spark(104, 66, 14),
)
