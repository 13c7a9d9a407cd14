import { defineArea } from '../../world/area'
import { EMPTY_GAME } from '../../world/games'

export interface News {
  daynewsId: string
  gameId: string
  title: string
  contentLink?: string
  browseNum: number
}

declare module '../../world/area' {
  interface Areas {
    /** Newest first. */
    daynews: News[]
  }
}

const headlinesOf = (name: string): Pick<News, 'title' | 'contentLink'>[] => [
  { title: `《${name}》新版本今日上线，全部更新内容与补偿领取方式一览` },
  { title: `${name}截图大赛开始投稿`, contentLink: `/pagesPost/topicDetail?topic=${encodeURIComponent('每日截图')}` },
  { title: `制作人来信：${name}的下一年` },
  { title: `${name}周四停服维护公告` },
]

export default defineArea('daynews', ({ games }) =>
  [...games.values()]
    .filter(({ gameId }) => gameId !== EMPTY_GAME)
    .flatMap(({ gameId, name }, i) =>
      headlinesOf(name)
        .slice(i % 4)
        .map(headline => ({ ...headline, gameId })),
    )
    .map((news, i) => ({ ...news, daynewsId: String(7001 + i), browseNum: 320 + ((i * 977) % 5000) })),
)
