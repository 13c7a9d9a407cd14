/** The pictures of a gamer's home page, by their path below public/. */
import { box, duo, icon, spark, svg, TINT } from './drawing.mjs'

export const gamerPictures = {
  'pagesGamer/static/images/icon_titles.png': svg(40, 40, duo('trophy', 20, 20, 40)),
  'pagesGamer/static/images/icon_plus_b.png': svg(24, 24, icon('plus-bold', 12, 12, 28)),
  'pagesGamer/static/images/titles_bg.png': svg(
    360,
    88,
    `<linearGradient id="g"><stop stop-color="${TINT}" stop-opacity="0"/><stop offset="1" stop-color="${TINT}"/></linearGradient>`,
    box(0, 0, 360, 88, 0, 'url(#g)'),
    spark(112, 26, 18),
    spark(92, 58, 10),
  ),
  'static/app-plus/img/copy.png': svg(28, 28, icon('copy', 14, 14, 30, '#fff')),
}
