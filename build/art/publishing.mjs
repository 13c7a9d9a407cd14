/** The packaged pictures of the publishing and topic pages, below `pagesPost/static/images`. */
import { at, box, circle, FAINT, GREY, icon, INK, player, spark, svg, TINT, words, YELLOW } from './drawing.mjs'

/**
 * The curve of the flap reaches y = 15.5 in the middle, so the seal at 16 is painted last to cover
 * it.
 */
const packet = (background, seal) =>
  svg(
    36,
    36,
    box(5, 2, 26, 32, 5, background),
    '<path d="M5 11Q18 20 31 11" fill="none" stroke="#fff" stroke-width="1.5" opacity=".6"/>',
    circle(18, 16, 4.5, seal),
  )
/**
 * The ground comes first because later parts are painted over it.
 */
const screen = (...parts) => svg(686, 180, box(0, 0, 686, 180, 16, '#F7F9FA'), ...parts)
/**
 * `x` is the common centre of disc, icon and caption; the middle anchor keeps captions of
 * different lengths centred below the icon.
 */
const shareAction = (x, name, caption, background = '#fff', ink = GREY) =>
  circle(x, 72, 42, background) + icon(name, x, 72, 44, ink) + words(caption, x, 150, 22, ink, 'text-anchor="middle"')

/**
 * Keys are file names below the folder that pictures.mjs adds. In `link-from-browser.png` the
 * address bar spans 32 to 654 of 686, so both margins are equal; the label with its dark ground
 * hangs above it.
 */
export const publishing = {
  'red-pack.png': packet(GREY, '#fff'),
  'red-pack-active.png': packet('#ED545F', YELLOW),
  'guan-fang.png': svg(64, 36, words('官方', 10, 26, 22, INK, 'font-weight="bold"')),
  'topic-detail-bg.png': svg(
    750,
    300,
    circle(680, 70, 150, '#fff', 'opacity=".35"'),
    `<g opacity=".3">${icon('hash-bold', 650, 110, 150, YELLOW)}</g>`,
    spark(536, 64, 28, '#fff'),
    spark(724, 204, 20, '#fff'),
  ),
  'link-from-app.png': screen(
    shareAction(100, 'chat-circle-dots', '好友'),
    shareAction(240, 'download-simple', '下载'),
    shareAction(380, 'link-bold', '复制链接', YELLOW, INK),
    at(490, 10, 0.8, player()),
  ),
  'link-from-browser.png': screen(
    box(32, 88, 622, 64, 32, '#fff'),
    icon('lock-simple-fill', 70, 120, 26, FAINT),
    box(96, 102, 400, 36, 6, TINT),
    words('https://…/video/BV1xx411c7mD', 104, 129, 24, INK),
    box(236, 24, 120, 52, 12, INK),
    words('复制', 272, 59, 24, '#fff'),
  ),
}
