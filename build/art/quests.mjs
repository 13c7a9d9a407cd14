/** The packaged pictures of the quests and of the titles that they bring. */
import {
  at,
  box,
  circle,
  DOWN,
  duo,
  fade,
  icon,
  INK,
  line,
  player,
  spark,
  svg,
  TINT,
  words,
  YELLOW,
} from './drawing.mjs'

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

/**
 * Draws one line of the list around the height `y`, in the coordinates of the tilted sheet. The
 * bar is 8 high and starts 4 above, so a task at 36 with a width of 36 covers y 32 to 40 and x 46
 * to 82 of the sheet's 96. A width above 50 would stick out. The tick is painted after the disc,
 * or it would be hidden.
 */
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

/**
 * Two units stay free on each side of the icon.
 */
const won = (name, body) => svg(64, 64, duo(name, 32, 32, 60, body))

/**
 * The keys are full paths because pictures.mjs spreads this table without a prefix; `rewardPlate`
 * and `questScene` are exported apart from it and get their paths there. In `title_head_bg.png`
 * the rings share the centre 540, 270, so the larger two run past the right edge at 750 and are
 * cut. Its glow fades to full transparency, which lets the page's own colour show through.
 */
export const questPictures = {
  'static/app-plus/img/task/task_xj.png': won('money-wavy', '#FFB48A'),
  'static/app-plus/img/task/task_jyz.png': won('lightning', YELLOW),
  'static/app-plus/img/task/task_cj.png': won('trophy', YELLOW),
  'static/app-plus/img/task/task_zb.png': won('gift', '#9FDDF9'),
  'pagesMy/static/images/task_bg.png': svg(
    750,
    480,
    fade('g', '#FFE99D', '#F7F9FA', DOWN),
    box(0, 0, 750, 480, 0, 'url(#g)'),
    circle(640, 60, 190, '#fff', 'opacity=".25"'),
    at(560, 84, 0.72, player()),
    spark(520, 120, 30, '#fff'),
    spark(716, 96, 20, '#fff'),
  ),
  'pagesMy/static/images/title_head_bg.png': svg(
    750,
    560,
    '<radialGradient id="g" cy=".42"><stop stop-color="#FFD866" stop-opacity=".34"/><stop offset="1" stop-color="#FFD866" stop-opacity="0"/></radialGradient>',
    box(0, 0, 750, 560, 0, 'url(#g)'),
    ...[190, 250, 310].map(r => circle(540, 270, r, 'none', 'stroke="#FFE99D" stroke-width="2" opacity=".14"')),
  ),
  'pagesMy/static/images/title_head_default.png': svg(
    305,
    305,
    `<path d="M152 20L266 84V216L152 284L38 216V84z" fill="#2A333E" stroke="#55606D" stroke-width="8" stroke-linejoin="round"/>`,
    duo('trophy', 152, 150, 150, '#3A4552', '#8792A0'),
  ),
  'pagesMy/static/images/title_star.png': svg(48, 48, spark(24, 24, 44, TINT)),
  'pagesMy/static/images/title_quote.png': svg(40, 40, icon('quotes-fill', 20, 20, 40, '#FFE2B0')),
}
