/** Draws the chat's emoji (one sprite sheet) and big faces from the app's table: `npm run emoji`. */
import { mkdir } from 'node:fs/promises'
import { createRequire } from 'node:module'
import { fileURLToPath } from 'node:url'
import sharp from 'sharp'
import { at, box, circle, INK, line, player, svg, words, YELLOW } from './drawing.mjs'

const require = createRequire(import.meta.url)
const { icons } = require('@iconify-json/fluent-emoji-flat/icons.json')
const table = require('../../src/components/chat/emoji/emoji.json')

const RED = '#ED545F'
const BOLD = 'font-weight="bold" text-anchor="middle"'

/** A picture of the open set, 32 wide and high. */
function fromSet(name) {
  if (!icons[name]) throw new Error(`There is no emoji "${name}" in the set`)
  return icons[name].body
}
const badge = (text, background, fill = '#fff') => circle(16, 16, 14, background) + words(text, 16, 22, 17, fill, BOLD)
const plate = (text, background) => box(1, 6, 30, 20, 6, background) + words(text, 16, 21.3, 14.5, '#fff', BOLD)

const DRAWN = {
  Rich: badge('壕', YELLOW, '#A5560B'),
  Bless: `<path d="M16 2l14 14-14 14L2 16z" fill="${RED}" stroke="${RED}" stroke-width="2" stroke-linejoin="round"/>${words('福', 16, 21, 14, '#FFE98A', BOLD)}`,
  Fortune: box(4, 2, 24, 28, 5, '#00A67C') + box(4, 2, 24, 25, 5, '#E9F7EF') + words('發', 16, 21, 18, '#00875F', BOLD),
  Convinced: badge('服', '#4AA9DB'),
  Prohibit: badge('禁', RED),
  666: plate('666', '#FF9723'),
  857: plate('857', '#8D65C5'),
}

const FROM_SET = {
  Smile: 'slightly-smiling-face',
  Expect: 'face-holding-back-tears',
  Blink: 'winking-face',
  Guffaw: 'grinning-face-with-smiling-eyes',
  KindSmile: 'relieved-face',
  Haha: 'grinning-squinting-face',
  Cheerful: 'smiling-face-with-smiling-eyes',
  Speechless: 'expressionless-face',
  Amazed: 'face-with-open-mouth',
  Sorrow: 'crying-face',
  Complacent: 'smiling-face-with-sunglasses',
  Silly: 'face-with-spiral-eyes',
  Lustful: 'smiling-face-with-heart-eyes',
  Giggle: 'face-with-hand-over-mouth',
  Kiss: 'face-blowing-a-kiss',
  Wail: 'loudly-crying-face',
  TearsLaugh: 'face-with-tears-of-joy',
  Trapped: 'sleeping-face',
  Mask: 'face-with-medical-mask',
  Fear: 'face-screaming-in-fear',
  BareTeeth: 'beaming-face-with-smiling-eyes',
  FlareUp: 'pouting-face',
  Yawn: 'yawning-face',
  Tact: 'nerd-face',
  Stareyes: 'star-struck',
  ShutUp: 'zipper-mouth-face',
  Sigh: 'face-exhaling',
  Hehe: 'smirking-face',
  Silent: 'shushing-face',
  Surprised: 'astonished-face',
  Askance: 'face-with-rolling-eyes',
  Ok: 'ok-hand',
  Shit: 'pile-of-poo',
  Monster: 'alien-monster',
  Daemon: 'smiling-face-with-horns',
  Rage: 'angry-face-with-horns',
  Fool: 'face-with-head-bandage',
  Pig: 'pig-face',
  Cow: 'cow-face',
  Ai: 'robot',
  Skull: 'skull',
  Bombs: 'bomb',
  Coffee: 'hot-beverage',
  Cake: 'birthday-cake',
  Beer: 'beer-mug',
  Flower: 'rose',
  Watermelon: 'watermelon',
  Heart: 'red-heart',
  Moon: 'crescent-moon',
  Sun: 'sun',
  Star: 'star',
  RedPacket: 'red-envelope',
  Celebrate: 'party-popper',
  Knife: 'kitchen-knife',
  Like: 'thumbs-up',
}

const mascot = (mood, prop) => at(4, -8, 0.88, player(mood)) + at(122, 70, 2.4, fromSet(prop))
const alone = name => at(28, 2, 4.5, fromSet(name))
const onDisc = name =>
  circle(100, 76, 72, '#FFF3C4') + line('M22 26l10 8M178 26l-10 8', YELLOW, 7) + at(44, 20, 3.5, fromSet(name))

/** The picture above each caption. */
const FACES = {
  你好: mascot('happy', 'waving-hand'),
  好的: mascot('happy', 'ok-hand'),
  谢谢: mascot('laughing', 'bouquet'),
  收到: mascot('happy', 'check-mark-button'),
  加油: mascot('angry', 'flexed-biceps'),
  哈哈哈: mascot('laughing', 'sparkles'),
  爱你: mascot('laughing', 'red-heart'),
  疑惑: mascot('puzzled', 'red-question-mark'),
  委屈: mascot('sad', 'droplet'),
  生气: mascot('angry', 'fire'),
  晚安: mascot('asleep', 'crescent-moon'),
  早安: mascot('happy', 'sun'),
  吃瓜: mascot('puzzled', 'watermelon'),
  稍等: mascot('puzzled', 'hourglass-not-done'),
  恭喜: mascot('laughing', 'party-popper'),
  抱歉: mascot('sad', 'folded-hands'),
  在吗: mascot('puzzled', 'bell'),
  拜拜: mascot('laughing', 'waving-hand'),

  开心: alone('grinning-cat-with-smiling-eyes'),
  笑哭了: alone('cat-with-tears-of-joy'),
  喜欢: alone('smiling-cat-with-heart-eyes'),
  么么哒: alone('kissing-cat'),
  吓一跳: alone('weary-cat'),
  呜呜: alone('crying-cat'),
  哼: alone('pouting-cat'),
  懂的都懂: alone('cat-with-wry-smile'),
  没眼看: alone('see-no-evil-monkey'),
  我不听: alone('hear-no-evil-monkey'),
  不敢说: alone('speak-no-evil-monkey'),
  求带: alone('dog-face'),
  摸鱼: alone('tropical-fish'),
  咕咕咕: alone('bird'),
  溜了溜了: alone('snail'),
  躺平: alone('otter'),

  上号: onDisc('video-game'),
  开黑: onDisc('headphone'),
  带飞: onDisc('rocket'),
  冲冲冲: onDisc('crossed-swords'),
  稳住: onDisc('shield'),
  赢了: onDisc('trophy'),
  MVP: onDisc('crown'),
  五杀: onDisc('collision'),
  吃鸡: onDisc('poultry-leg'),
  奶我: onDisc('mending-heart'),
  集合: onDisc('triangular-flag'),
  撤退: onDisc('person-running'),
  卡了: onDisc('antenna-bars'),
  我好菜: onDisc('leafy-green'),
  再来一局: onDisc('game-die'),
  欧皇: onDisc('four-leaf-clover'),
  下线啦: onDisc('zzz'),
}

const folder = fileURLToPath(new URL('../../public/static/emoji/', import.meta.url))
const drawn = ({ text }, scale) => sharp(Buffer.from(text), { density: 72 * scale })
await mkdir(folder, { recursive: true })

// EmojiIcon.vue counts on eight rows of eight. The sheet is bundled, so that it is cached and always matches the table.
const cells = table.basic.map(({ code }, index) =>
  at((index % 8) * 32 + 0.5, Math.floor(index / 8) * 32 + 0.5, 31 / 32, DRAWN[code] ?? fromSet(FROM_SET[code])),
)
await drawn(svg(256, 256, ...cells), 2.25)
  .webp({ quality: 80, alphaQuality: 70, effort: 6 })
  .toFile(fileURLToPath(new URL('../../src/components/chat/emoji/basic.webp', import.meta.url)))

const OUTLINE = 'stroke="#fff" stroke-width="8" stroke-linejoin="round" paint-order="stroke"'
for (const [prefix, captions] of Object.entries(table.faces))
  for (const [number, caption] of captions.entries())
    await drawn(svg(200, 200, FACES[caption], words(caption, 100, 188, 40, INK, `${BOLD} ${OUTLINE}`)), 1.2)
      .png({ palette: true, colours: 64, effort: 10, compressionLevel: 9 })
      .toFile(`${folder}${prefix}${String(number).padStart(2, '0')}@2x.png`)
