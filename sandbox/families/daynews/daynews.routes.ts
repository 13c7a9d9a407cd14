import type { DaynewsApi } from '../../../src/api/daynews'
import { mustExist } from '../../reply'
import { serve } from '../../routes'

export default serve<DaynewsApi>(({ world: { daynews } }) => ({
  'GET /daynews/getLatestThreeDaynews/:gameId': {
    public: ({ input }) => daynews.filter(({ gameId }) => gameId === input.must('gameId')).slice(0, 3),
  },
  'GET /daynews/daynewPv/:daynewsId': {
    public({ input }) {
      const news = daynews.find(({ daynewsId }) => daynewsId === input.must('daynewsId'))
      mustExist(news, '资讯不存在').browseNum++
    },
  },
}))
