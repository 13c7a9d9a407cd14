/** The pictures of the message tab. */
import { box, circle, duo, fade, spark, svg, YELLOW } from './drawing.mjs'

/**
 * The icon of 64 on a ground of 108 leaves a margin of 22 on each side.
 */
const tile = (name, tint, fill) => svg(108, 108, box(0, 0, 108, 108, 36, tint), duo(name, 54, 54, 64, fill))

/**
 * The disc's radius of 26 is half the canvas, so it touches all four edges.
 */
const kind = (name, tint, fill) => svg(52, 52, circle(26, 26, 26, tint), duo(name, 26, 26, 32, fill))

/** By their path below public/. */
export const inboxPictures = {
  'pagesMsg/static/images/msg_type1.png': kind('gift', '#FFE0E3', '#FF8A94'),
  'pagesMsg/static/images/msg_type2.png': kind('newspaper', '#DCF0FF', '#7CCBF7'),
  'pagesMsg/static/images/msg_type3.png': kind('megaphone', '#FFE68A', '#fff'),
  'static/images/emoji.png': svg(40, 40, duo('smiley', 20, 20, 46, YELLOW)),
}

/**
 * These keys are short because pictures.mjs puts `static/app-plus/img/` before them, while those
 * of `inboxPictures` are used as they stand. An entry moved between the two needs its key
 * rewritten, or it lands in another folder.
 */
export const messagePictures = {
  'message/msg_visitor.png': tile('eye', '#FFE68A', '#fff'),
  'message/msg_zan.png': tile('heart', '#FFE0E3', '#FF8A94'),
  'message/msg_follow.png': tile('user-plus', '#DCF0FF', '#7CCBF7'),
  'message/msg_comment.png': tile('chat-circle-dots', '#D9F5E6', '#7EDBA6'),
  'message/page_bg.png': svg(
    750,
    473,
    fade('g', '#FFF3C4', '#fff', 'x2="0" y2=".8"'),
    box(0, 0, 750, 473, 0, 'url(#g)'),
    circle(690, 0, 130, '#fff', 'opacity=".3"'),
    spark(480, 44, 22, '#fff'),
    spark(590, 56, 32, '#fff'),
  ),
  'pushMsg.png': svg(44, 24, box(0, 0, 44, 24, 12, YELLOW), circle(32, 12, 9, '#fff')),
}
