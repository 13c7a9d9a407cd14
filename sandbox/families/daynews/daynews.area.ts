import { HOUR } from '../../clock'
import { defineArea } from '../../world/area'
import type { Game } from '../../world'
import { EMPTY_GAME } from '../../world/games'
import { picture } from '../../world/random'

/** The ids of a game's categories, which belong to it alone. */
const categories = { update: '更新', event: '活动', studio: '制作组', service: '公告' }
type Category = keyof typeof categories

export interface News {
  daynewsId: string
  gameId: string
  category?: Category
  title: string
  contentLink?: string
  content: string
  faceBigImg: string
  browseNum: number
  createdAt: number
}

declare module '../../world/area' {
  interface Areas {
    /** Newest first. */
    daynews: News[]
  }
}

/** This game's news has no categories. */
const UNSORTED_GAME = '1010'

export const categoriesOf = (gameId: string) =>
  gameId === UNSORTED_GAME || gameId === EMPTY_GAME
    ? []
    : Object.entries(categories).map(([key, name]) => ({ daynewsCategoryId: `${gameId}-${key}`, name }))
export const categoryOf = ({ gameId, category }: News) =>
  categoriesOf(gameId).find(({ daynewsCategoryId }) => daynewsCategoryId === `${gameId}-${category}`)

const topic = (title: string) => `/pagesPost/topicDetail?topic=${encodeURIComponent(title)}`

type Headline = Pick<News, 'title' | 'contentLink'> & { category: Category }
const headlinesOf = (name: string): Headline[] => [
  { category: 'update', title: `《${name}》新版本今日上线，全部更新内容与补偿领取方式一览` },
  { category: 'event', title: `${name}截图大赛开始投稿`, contentLink: topic('每日截图') },
  { category: 'studio', title: `制作人来信：${name}的下一年` },
  { category: 'service', title: `${name}周四停服维护公告` },
  { category: 'event', title: `${name}好友召集令：带三位朋友回来`, contentLink: '/act/friends' },
  { category: 'update', title: `${name}平衡调整：这次真的只改了一点点` },
  { category: 'update', title: `${name}修复了二十七个问题` },
  { category: 'studio', title: `${name}的配乐是怎样录成的` },
]

const articleOf = (name: string, title: string, cover: string) =>
  `<p>${title}。以下内容由${name}制作组提供。</p>` +
  `<p><img src="/res/${cover}" width="1280" height="720"></p>` +
  '<h3>更新内容</h3><ul><li>新增一片可以探索的区域</li><li>优化了加载速度和耗电</li><li>修复了好友列表有时不刷新的问题</li></ul>' +
  `<p>更新后有问题，可以到<a href="${topic('新手求助')}">#新手求助</a>问问大家，也可以<a href="/act/friends">邀请好友</a>一起看看。</p>`

const newsOf = ({ gameId, name }: Game, game: number) =>
  headlinesOf(name)
    .slice(game % 4)
    .map((headline, i) => {
      const faceBigImg = picture('scene', game + 12 * (i + 9), 1280, 720)
      return { ...headline, gameId, faceBigImg, content: articleOf(name, headline.title, faceBigImg) }
    })

export default defineArea('daynews', ({ games, clock }) =>
  [...games.values()]
    .filter(({ gameId }) => gameId !== EMPTY_GAME)
    .flatMap(newsOf)
    .map((news, i) => ({
      ...news,
      daynewsId: String(7001 + i),
      browseNum: 320 + ((i * 977) % 5000),
      // Every game has some of today's.
      createdAt: clock.now() - ((i * 31) % 240) * HOUR,
    }))
    .sort((a, b) => b.createdAt - a.createdAt),
)
