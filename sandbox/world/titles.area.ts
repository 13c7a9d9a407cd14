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
  /** Lowest first. */
  levels: TitleLevel[]
}

/** One level of a title, held by a gamer. */
export interface Award {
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
      /** Gamer id -> the award shown beside the name. */
      worn: Map<string, Award>
    }
  }
}

const names = ['初来乍到', '妙笔生花', '有问必答', '人气之星', '金牌队友']
const POINTS = [10, 20, 50, 100]

export default defineArea('titles', ({ gamers, clock }) => {
  const titles = names.map((name, i): Title => ({
    titleId: String(7001 + i),
    name,
    levels: (i ? [1, 2, 3] : [0]).map(index => ({
      index,
      logo: picture('title', i * 10 + index, 305, 305),
      points: POINTS[index]!,
    })),
  }))
  const awards = new Map<string, Award[]>()
  const worn = new Map<string, Award>()

  for (const [i, gamerId] of [...gamers.keys()].entries()) {
    const count = (i + 2) % 6
    const own = titles
      .slice(0, count)
      .flatMap(({ titleId, levels }, t) => levels.slice(0, 1 + ((i + t + 1) % 3)).map(level => ({ titleId, level })))
      .map((award, n, all) => ({
        ...award,
        titleRecordId: `${gamerId}${award.titleId}${award.level.index}`,
        createdAt: clock.now() - (all.length - n) * 9 * DAY,
      }))
    awards.set(gamerId, own)
    if (count > 2) worn.set(gamerId, own.at(-1)!)
  }
  return {
    all: new Map(titles.map(title => [title.titleId, title])),
    awardsOf: gamerId => awards.get(gamerId) ?? [],
    worn,
  }
})
