/** Generates the bundled images: `npm run pictures`. Sizes are in layout units, about 1.5 device pixels each. */
import { mkdir } from 'node:fs/promises'
import { dirname } from 'node:path'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { chatPictures } from './chatPictures.mjs'
import {
  at,
  box,
  circle,
  duo,
  fade,
  FAINT,
  GREY,
  icon,
  INK,
  latin,
  line,
  logo,
  mark,
  player,
  scene,
  spark,
  svg,
  TINT,
  words,
  YELLOW,
} from './drawing.mjs'
import { gamerPictures } from './gamers.mjs'
import { leaderboardPictures } from './leaderboards.mjs'
import { members } from './members.mjs'
import { inboxPictures, messagePictures } from './messages.mjs'
import { mine } from './mine.mjs'
import { publishing } from './publishing.mjs'
import { questPictures, questScene, rewardPlate } from './quests.mjs'
import { redPacketPictures } from './redPackets.mjs'
import { services } from './services.mjs'
import { shop } from './shop.mjs'

/**
 * With a `fill` the icon is drawn in that single colour; without one, or with an empty string, it
 * is drawn by `duo` in its default colours. In the calls here, names that come with a fill end in
 * `-fill` and the others don't.
 */
const round = (name, background = '#F7F8FA', fill) =>
  svg(96, 96, circle(48, 48, 48, background), fill ? icon(name, 48, 48, 52, fill) : duo(name, 48, 48, 52))
/**
 * No ground is painted, so the page shows through around the icon, which spans the whole square.
 */
const bare = (name, size, fill = INK) => svg(size, size, icon(name, size / 2, size / 2, size, fill))
/**
 * The two-coloured counterpart of `bare`. A `body` that is left out reaches `duo` as undefined, so
 * its default applies.
 */
const thing = (name, size, body) => svg(size, size, duo(name, size / 2, size / 2, size, body))
/**
 * The disc fills the 140 canvas and the icon takes about half of it. The recording buttons share
 * this frame, so one can replace another on the page without a shift.
 */
const onYellow = name =>
  svg(140, 140, fade('g', '#FFDF3C', YELLOW), circle(70, 70, 70, 'url(#g)'), icon(name, 70, 70, 68, INK))
/**
 * The icon of 64 leaves 68 units free on each side.
 */
const addTile = name => svg(200, 200, box(0, 0, 200, 200, 16, '#F1F1F1'), icon(name, 100, 100, 64, FAINT))
/**
 * Draws one bar per height, ten units apart and centred on y = 20. A height of 30 runs from 5 to
 * 35. Twelve bars fit: the last one starts at 112 and ends at 116 of 120, and a thirteenth would
 * fall outside. Heights above 40 would be cut off.
 */
const wave = (heights, fill) =>
  svg(120, 40, ...heights.map((height, i) => box(i * 10 + 2, 20 - height / 2, 4, height, 2, fill)))
/**
 * Bar heights at rest, shared by the still pictures and the animation below. The twelve values
 * match the width of `wave`, and the tallest, 34, stays inside its 40 units.
 */
const WAVE = [8, 14, 24, 16, 30, 20, 34, 18, 26, 12, 20, 8]
/** Colours by file name suffix. */
const VOICES = { '': INK, 2: '#5FC7F4', 3: '#FF678F' }
/**
 * The ground covers the whole canvas, so the picture stands in as a solid square wherever an image
 * would have been.
 */
const gone = name => svg(300, 300, box(0, 0, 300, 300, 0, '#F1F1F1'), icon(name, 150, 150, 96, FAINT))
/**
 * The icon nearly fills the canvas, with one unit left on each side.
 */
const reward = (name, body) => svg(48, 48, duo(name, 24, 24, 46, body))
/**
 * The coin is drawn on a grid of 32 units and enlarged by size / 32, so 64 gives a factor of 2 and
 * both sizes keep the same proportions.
 */
const vCoin = size =>
  svg(
    size,
    size,
    fade('g', '#FFDF3C', '#FEB010'),
    at(0, 0, size / 32, circle(16, 16, 16, 'url(#g)'), at(3, 4, 0.26, mark(INK, INK))),
  )
/**
 * Drawn on a grid of 40 by 50 units, so a scale of 0.6 gives 24 by 30, which fits a 28 by 32
 * canvas with margins of 2 and 1. The flap is translucent white, so it suits any `background`. It
 * dips to y = 22 in the middle, and the seal, painted after it, covers that lowest point.
 */
const redPacket = (x, y, scale, background = '#ED545F') =>
  at(
    x,
    y,
    scale,
    box(0, 0, 40, 50, 6, background),
    `<path fill="#fff" opacity=".2" d="M0 6a6 6 0 0 1 6-6h28a6 6 0 0 1 6 6v10q-20 12-40 0z"/>`,
    circle(20, 21, 8, YELLOW),
    line('M20 17v8', INK, 2.5),
  )
/**
 * Makes three separate pictures that share a colour. The property names become part of the file
 * names further down, as in `answered-icon.png`, so renaming one renames a file.
 */
const answer = (fill, caption, sign) => ({
  icon: svg(44, 44, circle(22, 22, 22, fill), icon(sign, 22, 22, 28, '#fff')),
  yinhao: svg(40, 32, icon('quotes-fill', 20, 16, 40, fill)),
  text: svg(72, 32, words(caption, 0, 25, 24, fill, 'font-weight="bold"')),
})
/**
 * The variable's own name is used too: `pictures` takes it as the first part of the file names.
 */
const answered = answer('#21C7C0', '已解答', 'check-bold')
/**
 * As with `answered`, the name of this constant ends up in file names.
 */
const unanswered = answer('#ED545F', '待解答', 'question-mark-bold')
/**
 * The name's offset, baseline and size all follow from `height`, so logo and name grow together.
 * For 70 the logo is scaled by 0.7 and the name starts 81.2 to the right, with its baseline at
 * 53.2 and a size of 51.8. The callers centre it by hand: 16 above and below on the canvas of 102.
 */
const brand = (height, x = 0) =>
  at(x, 0, height / 100, logo(24)) + latin('Veltorix', x + height * 1.16, height * 0.76, height * 0.74, INK)

/**
 * Keys are relative to `static/app-plus/img/`. Where a key occurs twice the later one wins
 * silently: entries written here replace those of the three tables spread first, while `services`
 * and `mine` replace what stands above them and give way to what follows. The voice lines get
 * their names from the suffixes in `VOICES`: `play_audio_line.png`, `play_audio_line2.png` and
 * `play_audio_line3.png`.
 */
const app = {
  ...chatPictures,
  ...messagePictures,
  ...redPacketPictures,
  'img_error2.png': gone('image-broken'),
  'img_breach2.png': gone('eye-slash'),
  'default_avatar.jpg': svg(200, 200, box(0, 0, 200, 200, 0, TINT), at(10, 14, 0.9, player())),
  'close.png': bare('x', 44, GREY),
  'update.png': svg(210, 272, at(5, 72, 1, player()), duo('rocket-launch', 105, 62, 124)),
  'image_close.png': svg(40, 40, circle(20, 20, 20, INK, 'opacity=".6"'), icon('x-bold', 20, 20, 20, '#fff')),
  'empty_notdata.png': scene('puzzled', 'package'),
  'group/not_data.png': scene('puzzled', 'chats-circle'),
  'empty_unlogin.png': scene('happy', 'user-circle-plus'),
  'destroy_account_warn.png': scene('puzzled', 'warning'),
  'destroy_account_error.png': scene('sad', 'receipt'),
  'destroy_account_success.png': scene('happy', 'check-circle'),
  'guide/sex_m.png': svg(
    200,
    200,
    player(),
    `<path fill="#5FC7F4" d="M40 70Q42 14 100 14T160 70z"/>`,
    box(92, 60, 92, 15, 7.5, '#4AA9DB'),
    circle(100, 14, 6, '#4AA9DB'),
  ),
  'guide/sex_f.png': svg(
    200,
    200,
    player(),
    `<path fill="#FF678F" d="M134 44L100 24V66zM134 44L168 24V66z" stroke="#FF678F" stroke-width="6" stroke-linejoin="round"/>`,
    circle(134, 45, 11, '#E84E78'),
  ),
  'hello.png': svg(152, 152, at(14, 12, 0.62, player()), line('M128 40l10 -12M134 58h14', YELLOW, 5)),
  'login_logo.png': svg(301, 102, at(0, 16, 1, brand(70))),

  'upImage.png': addTile('camera-plus'),
  'upImage2.png': bare('camera-plus', 64, FAINT),
  'upVideo.png': addTile('video-camera'),
  'up-video.png': svg(200, 200, box(0, 0, 200, 200, 16, INK), icon('play-circle-fill', 100, 100, 72, '#fff')),
  'upFile.png': addTile('file-plus'),
  'up-file.png': svg(200, 200, box(0, 0, 200, 200, 16, INK), icon('file-text-fill', 100, 84, 76, '#fff')),
  'icoplate.png': rewardPlate,

  ...services,
  ...mine,

  'report.png': round('warning'),
  'share/wx.png': round('wechat-logo-fill', '#07C160', '#fff'),
  'share/pyq.png': round('aperture-fill', '#36C2A4', '#fff'),
  'share/post.png': svg(96, 96, circle(48, 48, 48, '#FFF0F1'), redPacket(30, 25, 0.92)),
  'share/edit.png': round('pencil-simple'),
  'share/delete.png': round('trash'),
  'share/block.png': round('user-minus'),
  'share/link.png': round('link-simple'),

  ...Object.fromEntries(
    Object.entries(VOICES).map(([voice, colour]) => [`service/play_audio_line${voice}.png`, wave(WAVE, colour)]),
  ),
  'service/service_game_more2.png': round('dots-three-outline', TINT),
  'mine/record_reset.png': bare('arrow-counter-clockwise', 40, GREY),
  'mine/record_audio_btn.png': onYellow('microphone-fill'),
  'mine/record_audio_start.png': onYellow('stop-fill'),
  'mine/record_audio_end.png': onYellow('play-fill'),
  'mine/audio_play.png': onYellow('pause-fill'),
  'mine/qy_card_icon_n.png': svg(
    48,
    36,
    fade('g', '#FFE8BE', '#F5C88A'),
    box(0, 0, 48, 36, 6, INK),
    icon('crown-simple-fill', 24, 18, 28, 'url(#g)'),
  ),

  'post/post-index-logo.png': svg(154, 56, at(0, 10, 1, brand(36))),
  'post/top-banner-default.png': svg(
    234,
    166,
    at(66, 12, 0.74, player()),
    line('M208 54l14 -16M214 70h16', YELLOW, 6),
    at(20, 100, 1, box(0, 0, 190, 52, 26, INK), words('一起玩吧', 35, 36, 30, YELLOW, 'font-weight="bold"')),
  ),
  'post/wenda-type.png': thing('question', 120),
  'post/post-type.png': thing('image-square', 120),
  'post/expect.png': svg(
    260,
    260,
    circle(130, 130, 124, TINT),
    at(20, 36, 0.84, player()),
    circle(196, 190, 50, '#fff'),
    duo('rocket-launch', 196, 190, 72),
  ),
  'post/game-icon.png': bare('game-controller-fill', 36, GREY),
  'post/game-icon-fill.png': bare('game-controller-fill', 28, GREY),
  'post/post_comment_icon.png': bare('chat-circle-dots', 28, GREY),
  'index/go_evaluate.png': thing('note-pencil', 64),
  'game-post/evaluate_my.png': svg(
    32,
    32,
    box(0, 0, 32, 32, 8, YELLOW),
    words('我', 5, 24, 22, INK, 'font-weight="bold"'),
  ),
  'post/vb.png': vCoin(32),
  'post/rb2.png': vCoin(64),
  'post/bounty.png': svg(60, 32, words('打赏', 1, 27, 29, '#FF9723', 'font-weight="bold"')),
  'post/is-adopt.png': svg(
    170,
    34,
    icon('seal-check-fill', 17, 17, 34, '#FF9723'),
    words('满意答案', 42, 28, 28, '#FF9723', 'font-weight="bold"'),
  ),
  'post/adopt-marker.png': svg(
    78,
    78,
    circle(39, 39, 37, 'none', 'stroke="#FF9723" stroke-width="2.5"'),
    circle(39, 39, 32, 'none', 'stroke="#FF9723" stroke-dasharray="3 3"'),
    words('已采纳', 11, 46, 19, '#FF9723', 'font-weight="bold" transform="rotate(-18 39 39)"'),
  ),
  'post/copy.png': bare('copy', 40),
  'post/del.png': bare('trash', 40),
  'post/inif.png': bare('warning-circle', 40),
  'post/block.png': bare('prohibit', 40),
  'post/post-redpack-icon1.png': svg(28, 32, redPacket(2, 1, 0.6)),
  'post/post-redpack-icon2.png': svg(28, 32, redPacket(2, 1, 0.6, FAINT)),
  'redpack/redicon.png': svg(40, 50, redPacket(0, 0, 1)),
  'redpack/close.png': svg(
    60,
    60,
    circle(30, 30, 28, 'none', 'stroke="#fff" stroke-width="2"'),
    icon('x', 30, 30, 30, '#fff'),
  ),
  'game-post/topic-hot.png': bare('trend-up-bold', 24, '#ED545F'),
  'shop/baozhang.png': bare('shield-check-fill', 40, '#FF9723'),
  'club/huo.png': svg(36, 36, duo('fire', 18, 18, 36, '#FF9723', '#ED545F')),
  'commu/add-comm.png': svg(96, 96, duo('plus', 48, 48, 52)),
  'commu/disc-comm.png': svg(96, 96, duo('squares-four', 48, 48, 52)),
  'index/reward_xj.png': reward('money'),
  'index/reward_qb.png': reward('coins'),
  'index/reward_lv.png': reward('chart-line-up'),
  'index/reward_jlb.png': reward('treasure-chest'),
  'index/reward_pro.png': reward('medal'),
}

/**
 * The icon turns about its own centre, so the coordinates in the table hold whatever the angle.
 */
const turned = (name, x, y, size, angle, fill) =>
  `<g transform="rotate(${angle} ${x} ${y})">${icon(name, x, y, size, fill)}</g>`
/**
 * The first circle is a faint shadow, 4 units lower, and has to come before the white disc that
 * covers most of it. The icon scales with the disc: a radius of 56 gives an icon of 67.2.
 */
const bubble = (name, x, y, r, body) =>
  circle(x, y + 4, r, INK, 'opacity=".05"') + circle(x, y, r, '#fff') + duo(name, x, y, r * 1.2, body)
/** The icons floating in the login background. */
const floatingIcons = [
  ['game-controller-fill', 96, 110, 92, -18],
  ['chat-circle-dots-fill', 300, 70, 64, 12],
  ['trophy-fill', 520, 120, 80, 10],
  ['heart-fill', 680, 60, 56, -14],
  ['headphones-fill', 190, 290, 84, 14],
  ['spade-fill', 410, 262, 60, -10],
  ['rocket-launch-fill', 630, 300, 88, 4],
  ['star-fill', 70, 440, 58, 16],
  ['dice-five-fill', 290, 480, 76, 18],
  ['sword-fill', 500, 470, 80, 0],
  ['crown-simple-fill', 668, 510, 66, -12],
  ['lightning-fill', 150, 640, 72, 10],
  ['puzzle-piece-fill', 390, 660, 76, -16],
  ['flag-banner-fill', 580, 670, 64, 12],
]
/**
 * Keys are file names below `pagesPassport/static/images`. `radio_1.png` and `radio_2.png` are
 * also looked up by name in `pictures` and saved a second time as `check.png` and `checked2.png`,
 * so a change to either shows in two places. The ring of `radio_1.png` has a radius of 14.5 so
 * that its stroke of 2 ends at 15.5, inside the canvas.
 */
const login = {
  'login_bg.png': svg(
    750,
    750,
    ...floatingIcons.map(([name, x, y, size, angle]) => turned(name, x, y, size, angle, '#FFF8DF')),
  ),
  'login_top.png': svg(
    750,
    750,
    circle(375, 380, 250, '#fff', 'opacity=".55"'),
    circle(375, 380, 190, '#fff', 'opacity=".75"'),
    `<ellipse cx="375" cy="520" rx="150" ry="14" fill="${INK}" opacity=".07"/>`,
    at(235, 250, 1.4, player()),
    bubble('game-controller', 162, 330, 56),
    bubble('trophy', 592, 316, 60),
    bubble('chat-circle-dots', 212, 478, 42, '#5FC7F4'),
    bubble('heart', 548, 474, 40, '#FF678F'),
    spark(250, 214, 34),
    spark(508, 214, 44, '#FF9723'),
    spark(648, 418, 26),
    spark(92, 436, 26, '#FF9723'),
  ),
  'transfer_succ.png': svg(
    240,
    240,
    circle(120, 120, 116, TINT),
    at(26, 26, 0.84, player()),
    circle(180, 180, 46, '#fff'),
    icon('check-circle-fill', 180, 180, 84, '#00C8AA'),
  ),
  'union.png': svg(
    420,
    200,
    circle(210, 100, 40, '#F7F8FA'),
    icon('link-simple', 210, 100, 44, GREY),
    at(20, 30, 1.4, box(0, 0, 100, 100, 24, '#5866FE'), icon('crown-simple-fill', 50, 50, 64, '#fff')),
    at(260, 30, 1.4, logo(24)),
  ),
  'mv_wave.png': svg(
    750,
    240,
    `<path fill="${TINT}" d="M0 0H750V130Q560 250 375 150T0 170z"/><path fill="#FFE99D" d="M0 0H750V70Q600 160 400 90T0 110z"/>`,
  ),
  'radio_1.png': svg(32, 32, circle(16, 16, 14.5, '#fff', `stroke="${FAINT}" stroke-width="2"`)),
  'radio_2.png': svg(32, 32, circle(16, 16, 16, YELLOW), icon('check-bold', 16, 16, 20, INK)),
  'mv_logo.png': svg(120, 120, box(0, 0, 120, 120, 28, '#5866FE'), icon('crown-simple-fill', 60, 60, 76, '#fff')),
  'velt_logo.png': svg(120, 120, at(0, 0, 1.2, logo(23))),
  'link.png': bare('arrows-left-right', 48, FAINT),
  'login_phone.png': bare('device-mobile-fill', 40),
  'login_wx.png': bare('wechat-logo-fill', 40),
  'login_apple.png': bare('apple-logo-fill', 40, '#fff'),
  'login_dw.png': bare('shield-star-fill', 40),
  'other_phone.png': round('device-mobile-fill', '#F7F8FA', INK),
  'other_wx.png': round('wechat-logo-fill', '#F7F8FA', '#07C160'),
  'other_apple.png': round('apple-logo-fill', '#F7F8FA', INK),
  'other_dw.png': round('shield-star-fill', '#F7F8FA', '#FF9723'),
}

/**
 * x and y are the upper left corner and `size` is the diameter: a coin of 64 doubles the 32-unit
 * drawing. The face sits one unit above the middle, which leaves a rim of 1 at the top and 3 at
 * the bottom.
 */
const coin = (x, y, size) =>
  at(x, y, size / 32, circle(16, 16, 16, '#FEB010'), circle(16, 15, 14, YELLOW), at(5, 5, 0.22, mark(INK, INK)))
/**
 * The canvas is cut to six full-width characters: 6 times 28 is 168, plus half a unit on each
 * side. A longer text would be clipped.
 */
const headline = text => svg(169, 34, words(text, 0.5, 27, 28, INK, 'font-weight="bold"'))
/**
 * In `reward_pbg.png` the gradient covers just the upper 300 units and ends in white, so it runs
 * into the white box below without a seam.
 */
const win = {
  'reward_pbg.png': svg(
    500,
    468,
    fade('g', '#FFE99D', '#fff', 'x2="0" y2="1"'),
    box(0, 0, 500, 468, 24, '#fff'),
    box(0, 0, 500, 300, 24, 'url(#g)'),
  ),
  'reward_pimg.png': svg(
    380,
    285,
    line('M190 150L30 70M190 150L70 20M190 150L190 6M190 150L310 20M190 150L350 70', '#fff', 22, 'opacity=".5"'),
    redPacket(106, 52, 4.2),
    coin(34, 176, 84),
    coin(268, 150, 96),
    coin(92, 226, 52),
    coin(236, 226, 56),
    coin(286, 40, 40),
    coin(56, 84, 34),
  ),
  'succ_like.png': headline('点赞成功获得'),
  'succ_reply.png': headline('回复成功获得'),
}

/**
 * The complete list of files to write, keyed by path below `public/`. Tables with short keys get
 * their folder here; those spread directly must already carry full paths. Later entries replace
 * earlier ones with the same path, so `publishing` would win over `win`. The nested `flatMap`
 * turns two answer states with three parts each into six files, such as `unanswered-text.png`.
 */
const pictures = {
  ...inboxPictures,
  ...gamerPictures,
  ...leaderboardPictures,
  ...questPictures,
  ...Object.fromEntries(Object.entries(app).map(([name, picture]) => [`static/app-plus/img/${name}`, picture])),
  ...Object.fromEntries(
    Object.entries(login).map(([name, picture]) => [`pagesPassport/static/images/${name}`, picture]),
  ),
  ...Object.fromEntries(
    Object.entries({ ...win, ...publishing }).map(([name, picture]) => [`pagesPost/static/images/${name}`, picture]),
  ),
  'pagesPost/static/images/topic-empty.png': svg(
    342,
    300,
    circle(171, 150, 140, TINT),
    at(50, 36, 1.1, player('puzzled')),
    circle(262, 222, 56, '#fff'),
    duo('file-dashed', 262, 222, 76),
  ),
  'static/images/official_icon.png': svg(32, 32, icon('seal-check-fill', 16, 16, 32, '#FF9723')),
  'static/images/club-icon.png': svg(32, 32, icon('shield-star-fill', 16, 16, 32, '#E8A64C')),
  'static/images/im_noList.png': thing('chat-circle-dots', 72),
  'static/images/not_network.png': svg(
    260,
    260,
    circle(130, 130, 124, TINT),
    at(12, 28, 0.84, player('sad')),
    circle(196, 196, 50, '#fff'),
    duo('wifi-slash', 196, 194, 72),
  ),
  'static/app-plus/icon_back_black.png': bare('caret-left', 60, '#000'),
  'static/app-plus/app_login_btn.png': svg(622, 88, box(0, 0, 622, 88, 44, '#FFDA57')),
  'static/app-plus/check.png': login['radio_1.png'],
  'static/app-plus/checked2.png': login['radio_2.png'],
  'pagesHome/static/images/nav-lock.png': svg(11, 14, icon('lock-simple-fill', 5.5, 7, 15, '#fff')),
  'pagesHome/static/images/calendar.png': bare('calendar-dots', 28),
  'pagesCustomer/static/images/customer_pj.png': svg(36, 36, duo('star', 18, 18, 36)),
  ...Object.fromEntries(
    Object.entries({ answered, unanswered }).flatMap(([type, parts]) =>
      Object.entries(parts).map(([part, picture]) => [`pagesHome/static/images/${type}-${part}.png`, picture]),
    ),
  ),
  'pagesTask/static/images/detail_bg.png': questScene,
  ...Object.fromEntries(Object.entries(members).map(([name, picture]) => [`pagesMvMember/static/${name}`, picture])),
  ...Object.fromEntries(Object.entries(shop).map(([name, picture]) => [`pagesShop/static/${name}`, picture])),
  'pagesMvMember/static/bind-succ.png': svg(
    750,
    560,
    fade('g', '#FFE99D', '#fff', 'x2="0" y2="1"'),
    box(85, 90, 580, 440, 32, 'url(#g)'),
    at(255, 90, 1.2, player()),
    duo('crown-simple', 375, 108, 110),
  ),
  ...Object.fromEntries(
    [192, 512].map(size => [
      `static/icon-${size}.png`,
      svg(size, size, at(0, 0, size / 100, box(0, 0, 100, 100, 0, YELLOW), at(8, 8, 0.84, mark()))),
    ]),
  ),
}

/**
 * Resolved from this module's own location, so the script writes to the same place whatever
 * directory it is started from. The name is parsed as part of a URL, so a `#` or `?` in it would
 * cut the path short.
 */
const path = name => fileURLToPath(new URL(`../../public/${name}`, import.meta.url))
/**
 * A density of 72 gives one pixel per layout unit and 144 gives two. The SVG is rendered at that
 * resolution directly, so edges stay sharp, unlike a bitmap enlarged afterwards. The result is a
 * pipeline that does its work when an output is requested.
 */
const rasterize = ({ text }, density) => sharp(Buffer.from(text), { density })

/**
 * Creating folders recursively also succeeds when they exist, which matters because many saves run
 * at once and share folders. A file already at the path is overwritten.
 */
async function save(name, picture) {
  await mkdir(dirname(path(name)), { recursive: true })
  // The app icons keep a scale of 1 because their names state their pixel size: `icon-192.png`
  // must be 192 wide. Small pictures up to 160 units are doubled, so 160 becomes 320, and wider
  // ones get 1.5, so 750 becomes 1125. The test looks at the path, so any new name containing
  // `/icon-` is left unscaled too.
  const scale = name.includes('/icon-') ? 1 : picture.width <= 160 ? 2 : 1.5
  const image = rasterize(picture, 72 * scale)
  // JPEG has no transparency, so a picture with this ending should paint its whole canvas, as
  // `default_avatar.jpg` does. The others become PNGs with a palette, which keeps transparency but
  // limits the number of colours.
  if (name.endsWith('.jpg')) await image.jpeg({ quality: 82, mozjpeg: true }).toFile(path(name))
  else await image.png({ palette: true, quality: 90, effort: 10, compressionLevel: 9 }).toFile(path(name))
}
// Must finish before the animations below: they create no folder of their own and rely on the one
// made here for the `play_audio_line` pictures. A single failure rejects the whole wait and ends
// the script, though other files may already be written.
await Promise.all(Object.entries(pictures).map(([name, picture]) => save(name, picture)))

/** The animated waveform of a playing voice clip. */
for (const [voice, colour] of Object.entries(VOICES)) {
  // Each height is multiplied by a factor between 0.1 and 1, so a bar never vanishes or outgrows
  // its resting height; the one of 34 moves between 3.4 and 34. The sine repeats after twelve
  // steps, so the last frame leads back to the first without a jump. Each bar runs two steps ahead
  // of its left neighbour, which makes the wave travel. The density of 144 matches the doubled
  // still pictures, so both are 240 by 80 pixels.
  const frames = await Promise.all(
    Array.from({ length: 12 }, (_, step) =>
      rasterize(
        wave(
          WAVE.map((height, i) => height * (0.55 + 0.45 * Math.sin(((i * 2 + step) * Math.PI) / 6))),
          colour,
        ),
        144,
      )
        .png()
        .toBuffer(),
    ),
  )
  // Joins the frames as pages of one animation. Twelve frames of 80 ms make a round of 960 ms, and
  // a loop count of 0 repeats it forever. Frame count and sine period belong together: changing
  // one alone breaks the smooth loop.
  await sharp(frames, { join: { animated: true } })
    .gif({ delay: 80, loop: 0, colours: 8 })
    .toFile(path(`static/app-plus/img/service/play_audio_playing${voice}.gif`))
}
