import { defineArea } from './area'
import { createLinks, type Links } from './community/links'
import { picture } from './random'

export interface Title {
  titleId: string
  name: string
  logo: string
}

declare module './area' {
  interface Areas {
    titles: {
      all: Map<string, Title>
      /** Gamer id -> titles. */
      earned: Links
      /** Gamer id -> the title shown beside the name. */
      worn: Map<string, string>
    }
  }
}

const names = ['初来乍到', '妙笔生花', '有问必答', '人气之星', '金牌队友']

export default defineArea('titles', ({ gamers }) => {
  const titles = names.map((name, i) => ({ titleId: String(7001 + i), name, logo: picture('icon', 70 + i, 176, 176) }))
  const earned = createLinks()
  const worn = new Map<string, string>()
  for (const [i, gamerId] of [...gamers.keys()].entries()) {
    const own = titles.slice(0, (i + 2) % 6)
    for (const { titleId } of own) earned.add(gamerId, titleId)
    if (own.length > 2) worn.set(gamerId, own.at(-1)!.titleId)
  }
  return { all: new Map(titles.map(title => [title.titleId, title])), earned, worn }
})
