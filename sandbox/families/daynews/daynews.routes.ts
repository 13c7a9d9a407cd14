import type { Daynews, DaynewsApi } from '../../../src/api/daynews'
import { formatDate } from '../../dates'
import { paged } from '../../paging'
import { mustExist } from '../../reply'
import { serve } from '../../routes'
import { matches } from '../../search'
import { categoriesOf, categoryOf, type News } from './daynews.area'

export default serve<DaynewsApi>(({ world: { daynews, games } }) => {
  const toRow = ({ daynewsId, gameId, title, contentLink, faceBigImg, browseNum, createdAt }: News): Daynews => ({
    daynewsId,
    title,
    contentLink,
    faceBigImg,
    gameName: games.get(gameId)?.name,
    browseNum,
    createDt: formatDate(createdAt),
  })
  const mustNews = (id: string) =>
    mustExist(
      daynews.find(({ daynewsId }) => daynewsId === id),
      '资讯不存在',
    )

  return {
    'GET /daynews/getLatestThreeDaynews/:gameId': {
      public: ({ input }) =>
        daynews
          .filter(({ gameId }) => gameId === input.must('gameId'))
          .slice(0, 3)
          .map(toRow),
    },
    'GET /daynews/getDaynewsCategorys/:gameId': { public: ({ input }) => categoriesOf(input.must('gameId')) },
    'POST /daynews/pagedQueryDaynewss': {
      public({ input }) {
        const [game, category] = [input.text('gameId'), input.text('daynewsCategoryId')]
        const found = daynews.filter(
          news => matches(game, news.gameId) && matches(category, categoryOf(news)?.daynewsCategoryId),
        )
        return paged(input, found, 'daynewsId', toRow)
      },
    },
    'GET /daynews/getDaynews/:daynewsId': {
      public({ input }) {
        const news = mustNews(input.must('daynewsId'))
        const { title, content, browseNum } = news
        return { title, content, browseNum, daynewsCategoryName: categoryOf(news)?.name }
      },
    },
    'GET /daynews/daynewPv/:daynewsId': {
      public({ input }) {
        mustNews(input.must('daynewsId')).browseNum++
      },
    },
  }
})
