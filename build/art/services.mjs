/** The packaged pictures of the service lists and detail pages. */
import { at, box, circle, DOWN, duo, fade, icon, INK, player, spark, svg, words, YELLOW } from './drawing.mjs'

const sign = (name, size, fill) => svg(size, size, icon(name, size / 2, size / 2, size, fill))
const sex = (name, fill) => svg(28, 28, circle(14, 14, 14, fill), icon(name, 14, 14, 19, '#fff'))
const shortcut = (title, note, from, to, thing) =>
  svg(
    343,
    137,
    fade('g', from, to),
    box(0, 0, 343, 137, 16, 'url(#g)'),
    words(title, 24, 60, 32, INK, 'font-weight="bold"'),
    words(note, 24, 100, 22, '#666'),
    circle(272, 69, 52, '#fff', 'opacity=".8"'),
    thing,
    spark(322, 22, 18, '#fff'),
  )

export const services = {
  'status_on.png': svg(16, 16, circle(8, 8, 8, '#fff'), circle(8, 8, 6, '#00C8AA')),
  'status_off.png': svg(16, 16, circle(8, 8, 8, '#fff'), circle(8, 8, 6, '#BDBDC8')),
  'index/index_list_sex1.png': sex('gender-female-bold', '#FF678F'),
  'index/index_list_sex2.png': sex('gender-male-bold', '#5FC7F4'),
  'game-post/star_x.png': sign('star-fill', 32, '#FEB010'),
  'game-post/star_y.png': sign('star-fill', 32, '#E3E3E3'),
  'post/star_x.png': sign('star-fill', 32, '#FEB010'),
  'task/task_star_x.png': sign('star-fill', 32, '#FF9723'),
  'task/task_star_y.png': sign('star-fill', 32, '#E3E3E3'),
  'task/task_list_condition.png': svg(
    120,
    28,
    icon('seal-check-fill', 12, 14, 24, '#E8830C'),
    words('领取条件', 28, 22, 22, '#E8830C', 'font-weight="bold"'),
  ),
  'service/chat_icon.png': sign('chat-circle-dots-fill', 32, '#FBA31E'),
  'service/coming_soon.png': svg(
    72,
    24,
    fade('g', '#FF524C', '#FF9320'),
    box(0, 0, 72, 24, 12, 'url(#g)'),
    words('即将上线', 36, 17.5, 15, '#fff', 'text-anchor="middle"'),
  ),
  'iocn_serch.png': sign('magnifying-glass', 40, INK),
  'screenIcon.png': sign('funnel', 40, INK),
  'service/page_bg.png': svg(
    750,
    400,
    fade('g', '#FFEFA8', '#F7F9FA', DOWN),
    box(0, 0, 750, 400, 0, 'url(#g)'),
    circle(690, 20, 130, '#fff', 'opacity=".25"'),
    spark(180, 44, 24, '#fff'),
    spark(590, 52, 32, '#fff'),
  ),
  'service/broadcast_bg.png': svg(702, 80, fade('g', '#FFF3C4', '#fff'), box(0, 0, 420, 80, 0, 'url(#g)')),
  'service/broadcast.png': svg(40, 40, duo('megaphone', 20, 20, 40)),
  'service/entry_support.png': shortcut(
    '专属客服',
    '帮你找到合适的人',
    '#FFF3C4',
    '#FFE27A',
    at(226, 24, 0.46, player()),
  ),
  'service/entry_square.png': shortcut(
    'vez广场',
    '看看大家的动态',
    '#E3F4FF',
    '#B5E2FB',
    duo('users-three', 272, 69, 72, YELLOW),
  ),
}
