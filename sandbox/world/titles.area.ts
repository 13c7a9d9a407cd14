import { DAY } from '../clock'
import { defineArea } from './area'
import { picture } from './random'

export interface TitleLevel {
  /** 0 for a title without levels. */
  index: number
  logo: string
  points: number
}

export interface Title {
  titleId: string
  name: string
  categoryId: string
  intro: string
  /** Lowest first. */
  levels: TitleLevel[]
}

/** One level of a title, held by a gamer. */
interface Award {
  titleRecordId: string
  titleId: string
  level: TitleLevel
  createdAt: number
}

declare module './area' {
  interface Areas {
    titles: {
      all: Map<string, Title>
      /** Oldest first. */
      awardsOf(gamerId: string): Award[]
      /** The lowest level that the gamer lacks; none if they hold them all. */
      award(gamerId: string, titleId: string): Award | undefined
      /** Gamer id -> the award shown beside the name. */
      worn: Map<string, Award>
    }
  }
}

export const titleCategories: Record<string, string> = { 1: '成长', 2: '创作', 3: '社交', 4: '任务' }
const lines: [name: string, categoryId: string, intro: string][] = [
  ['初来乍到', '1', '发布第一条动态，和大家打个招呼'],
  ['妙笔生花', '2', '写出被很多人收藏的攻略'],
  ['有问必答', '2', '回答其他玩家的提问并被采纳'],
  ['人气之星', '3', '被越来越多的玩家关注'],
  ['金牌队友', '3', '组队时收获队友的好评'],
  ['任务达人', '4', '完成指定任务，一步一步走到最后'],
  ['剪辑高手', '2', '把精彩瞬间剪成大家爱看的视频'],
  ['开路先锋', '1', '第一个走到别人没去过的地方'],
]
/** Awarded for the first post. */
export const FIRST_POST_TITLE = '7001'
/** Awarded for an adopted answer, a level each time. */
export const ANSWER_TITLE = '7003'
/** Nobody holds it at first: it comes only from quests. */
export const QUEST_TITLE = '7006'
const POINTS = [10, 20, 50, 100]

export default defineArea('titles', ({ gamers, clock }) => {
  const titles = lines.map(([name, categoryId, intro], i): Title => ({
    titleId: String(7001 + i),
    name,
    categoryId,
    intro,
    levels: (i ? [1, 2, 3] : [0]).map(index => ({
      index,
      logo: picture('title', i * 10 + index, 305, 305),
      points: POINTS[index]!,
    })),
  }))
  const all = new Map(titles.map(title => [title.titleId, title]))
  const awards = new Map<string, Award[]>()
  const worn = new Map<string, Award>()
  const awardsOf = (gamerId: string) => awards.get(gamerId) ?? []

  function give(gamerId: string, titleId: string, level: TitleLevel, createdAt: number): Award {
    const award = { titleRecordId: `${gamerId}${titleId}${level.index}`, titleId, level, createdAt }
    awards.set(gamerId, [...awardsOf(gamerId), award])
    return award
  }

  for (const [i, gamerId] of [...gamers.keys()].entries()) {
    const count = (i + 2) % 6
    const own = titles
      .slice(0, count)
      .flatMap(({ titleId, levels }, t) => levels.slice(0, 1 + ((i + t + 1) % 3)).map(level => ({ titleId, level })))
    for (const [n, { titleId, level }] of own.entries())
      give(gamerId, titleId, level, clock.now() - (own.length - n) * 9 * DAY)
    if (count > 2) worn.set(gamerId, awardsOf(gamerId).at(-1)!)
  }
  return {
    all,
    awardsOf,
    worn,
    award(gamerId, titleId) {
      const held = new Set(awardsOf(gamerId).map(({ level }) => level))
      const next = all.get(titleId)!.levels.find(level => !held.has(level))
      return next && give(gamerId, titleId, next, clock.now())
    },
  }
})
