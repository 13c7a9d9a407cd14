import type { RealGameInfo } from '../../../src/api/game'
import { clipKey } from '../../videos'
import type { Game } from '../../world'
import { defineArea } from '../../world/area'
import { createLinks, type Links } from '../../world/community/links'
import { EMPTY_GAME } from '../../world/games'
import { picture } from '../../world/random'

/** What the editors keep about a game. */
interface GamePage {
  /** Ratings that came without a review. */
  earlierRatings: number
  /** Out of ten. */
  score: number
  clubNum: number
  media?: RealGameInfo
  toolHtml?: string
}

interface GameHomes {
  pages: Map<string, GamePage>
  /** Gamer id -> followed games. */
  follows: Links
  /** Gamer id -> reserved games. */
  bookings: Links
}

declare module '../../world/area' {
  interface Areas {
    gameHomes: GameHomes
  }
}

/** Scenes repeat after twelve seeds, one for each game. */
const shot = (game: number, n: number) => picture('scene', game + 12 * (n + 4), 1280, 720)

const toolsOf = ({ name }: Game, i: number) =>
  `<h3>《${name}》常用工具</h3><p><img src="/res/${shot(i, 6)}" width="1280" height="720"></p>` +
  '<h3>刷新时间</h3><ul><li>每日任务：每天 05:00</li><li>周常奖励：每周一 05:00</li><li>限时商店：每月 1 日</li></ul>' +
  '<h3>体力换算</h3><p>每 <strong>6 分钟</strong>恢复 1 点，从零到满需要 16 小时。睡前用完，第二天下班正好回满。</p>'

function pageOf(game: Game, i: number): GamePage {
  if (game.gameId === EMPTY_GAME) return { earlierRatings: 0, score: 0, clubNum: 0 }
  return {
    earlierRatings: Math.floor(game.followNum / 80),
    score: (94 - ((i * 7) % 23)) / 10,
    clubNum: 36 - i * 3,
    media: {
      realImgs: [1, 2, 3, 4].slice(i % 3).map(n => shot(i, n)),
      realVideo: i % 2 ? [] : [{ faceImg: shot(i, 0), videoUrl: clipKey('wide') }],
    },
    toolHtml: toolsOf(game, i),
  }
}

export default defineArea('gameHomes', ({ games }) => {
  const follows = createLinks()
  follows.add('20001', '1002')
  return {
    pages: new Map([...games.values()].map((game, i) => [game.gameId, pageOf(game, i)])),
    follows,
    bookings: createLinks(),
  }
})
