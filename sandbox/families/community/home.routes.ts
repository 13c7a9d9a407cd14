import type { ActivityApi, ActivityRecord } from '../../../src/api/activity'
import type { BannerApi } from '../../../src/api/banner'
import type { RecomFeedEntry, RecommendApi } from '../../../src/api/recommend'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { inputOf } from '../../input'
import type { Gamer, World } from '../../world'
import type { Post } from '../../world/community'
import { activities, type Activity } from '../../world/community/activities'
import { bannersFor, quickLinks } from '../../world/community/banners'
import { EMPTY_GAME } from '../../world/games'
import { recommendedQuests } from '../quest/rows'
import { postsOf } from './feeds'
import { rowOf } from './rows'
import { period } from './format'

const activityRecord = (
  { from, days, isRecommended: _, gameIds: __, ...activity }: Activity,
  start: number,
): ActivityRecord => ({
  ...activity,
  startDtEndDtStr: period(from, days, start),
})

const recommendedActivities = (start: number) =>
  activities.filter(({ isRecommended }) => isRecommended).map(activity => activityRecord(activity, start))

/** The recommended posts, with a strip of tasks and one of activities between them. */
function recommendations(world: World, me?: Gamer) {
  const entries: (Post | RecomFeedEntry)[] = postsOf(world, me, inputOf({})).filter(({ isRecommend }) => isRecommend)
  entries.splice(3, 0, { recommendType: 'quest', quests: recommendedQuests(world) })
  entries.splice(8, 0, { recommendType: 'activity', activityList: recommendedActivities(world.clock.startedAt) })
  return entries
}

/** What the entry pages show around their lists. */
export default serve<ActivityApi & BannerApi & RecommendApi>(({ world }) => ({
  'POST /banner/getBanners': {
    public: ({ me, input }) =>
      input.text('gameId') === EMPTY_GAME ? [] : bannersFor(input.must('type', '缺少广告位'), !!me?.identity),
  },
  'GET /quickLink/getQuickLinks': { public: () => quickLinks },

  'POST /activity/getActivitys': {
    public: ({ input }) => {
      const gameId = input.text('gameId')
      const isOfGame = ({ gameIds }: Activity) =>
        gameIds?.includes(gameId) ?? (world.games.has(gameId) && gameId !== EMPTY_GAME)
      const listed = activities.filter(activity => activity.title && (!gameId || isOfGame(activity)))
      return paged(input, listed, 'activityId', activity => activityRecord(activity, world.clock.startedAt))
    },
  },
  'GET /activity/getRecommendActivitys': { public: () => recommendedActivities(world.clock.startedAt) },
  'GET /activity/getActivityDetail/:id': {
    public({ input }) {
      const found = activities.find(({ activityId }) => activityId === input.must('id'))
      if (!found) throw new Refusal('activity.notExist', '活动不存在')
      return activityRecord(found, world.clock.startedAt)
    },
  },

  'POST /hot/getRecommendV3Pages': {
    public: ({ me, input }) =>
      paged(
        input,
        recommendations(world, me),
        entry => ('postId' in entry ? entry.postId : entry.recommendType),
        (entry): RecomFeedEntry =>
          'recommendType' in entry ? entry : { recommendType: 'post', ...rowOf(world, entry, me) },
      ),
  },
}))
