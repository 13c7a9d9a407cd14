import type { GameInfo } from '../../src/api/game'
import { Refusal } from '../reply'
import type { World } from '.'
import { picture } from './random'

const lines: [name: string, letter: string, operator: string, intro: string, tags: string[]][] = [
  [
    '星穹旅团',
    'X',
    'Morvane',
    '驾驶旧飞船，在群星之间找回失散的伙伴。十二个星区各有各的天气、方言和麻烦，每一位船员都带着一段没讲完的故事。修好引擎，囤够罐头，然后决定下一站去哪里：航线没有标准答案，走错的路也算风景。',
    ['角色扮演', '开放世界', '科幻', '剧情', '探索', '多人联机', '高画质'],
  ],
  ['山海行纪', 'S', 'Morvane', '踏遍山海，与异兽结伴同行。', ['国风', '冒险']],
  ['极速弯道', 'J', 'Morvane', '一百二十条弯道，只差一次漂移。', ['竞速', '多人']],
  ['暮光守卫', 'M', '北塔工作室', '天黑之前，守住最后一座灯塔。', ['塔防', '策略']],
  ['云端牧场', 'Y', '软糖软件', '在云上种菜、养羊、交朋友。', ['休闲', '模拟经营']],
  ['破晓先锋', 'P', '铁砧互娱', '五人一队，抢在破晓之前占领高地。', ['射击', '竞技']],
  ['墨染江湖', 'M', '青丘互动', '一笔一划，皆是剑招。', ['武侠', '动作']],
  ['深海回声', 'S', '潜流工作室', '越往下潜，听见的声音越像自己。', ['解谜', '单机']],
  ['王牌牌局', 'W', '赤轮游戏', '三分靠手气，七分靠拆牌。', ['卡牌', '策略']],
  ['喵星厨房', 'M', '软糖软件', '今天的客人是一只挑食的橘猫。', ['休闲', '派对']],
  ['荒原列车', 'H', '北塔工作室', '列车永不停下，你也是。', ['生存', '建造']],
  ['零号机甲', 'L', '铁砧互娱', '组装、上场、报废、再组装。', ['机甲', '动作']],
]

export interface Game extends GameInfo {
  /** Its group in the game library. */
  letter: string
  followNum: number
}

/** Not released yet: it has every column, and nothing in them. */
export const EMPTY_GAME = '1012'

/** The invented games. */
export const games: Game[] = lines.map(([name, letter, operator, intro, tags], i) => ({
  gameId: String(1001 + i),
  name,
  letter,
  operator,
  intro,
  tags,
  logo: picture('logo', i, 256, 256),
  icon: picture('logo', i, 256, 256),
  backgroundImg: picture('scene', i, 1125, 630),
  followNum: Math.round(128_000 / 1.7 ** i),
  hotScore: 9_860 - i * 512,
}))

export function mustGame(world: World, gameId: string): Game {
  const game = world.games.get(gameId)
  if (!game) throw new Refusal('game.gameNotFound', '游戏不存在或已下架')
  return game
}

/** The line under a game's name. */
export const tagLineOf = ({ tags }: Game) => tags?.slice(0, 3).join(' · ')
