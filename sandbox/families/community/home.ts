import type { ActivityRecord } from '../../../src/api/activity'
import type { BannerRecord } from '../../../src/api/banner'
import type { WendaSection } from '../../../src/api/post'
import type { RecomFeedEntry } from '../../../src/api/recommend'
import type { TopicRecord } from '../../../src/api/topic'
import type { Family } from '../../app'
import { readInput as input } from '../../input'
import { paged } from '../../paging'
import { ok, Refusal, type Envelope } from '../../reply'
import { inputOf } from '../../input'
import type { World } from '../../world'
import type { Post, Topic } from '../../world/community'
import { activities, quests, type Activity } from '../../world/community/activities'
import { banners, quickLinks } from '../../world/community/banners'
import { posterCopy } from '../../world/community/pictures'
import { postsOf } from './feeds'
import { rowOf } from './rows'
import { period, shortCount } from './words'

const flat = <Data>({ data, extra }: Envelope<Data>) => ({ ...ok(data), ...extra })

const activityRecord = ({ from, days, isRecommended: _, ...activity }: Activity): ActivityRecord => ({
  ...activity,
  startDtEndDtStr: period(from, days),
})

/** Topics with what is known of them now, the hottest first. */
function topicRecords({ community }: World): TopicRecord[] {
  const posts = new Map<string, number>()
  for (const { topicList } of community.posts)
    for (const title of topicList) posts.set(title, (posts.get(title) ?? 0) + 1)
  const heat = ({ title, views }: Topic) => views / 20 + (posts.get(title) ?? 0) * 120
  return [...community.topics]
    .sort((a, b) => heat(b) - heat(a))
    .map(({ views, ...topic }) => ({
      ...topic,
      hotScoreStr: shortCount(Math.round(heat({ views, ...topic }))),
      pageViewStr: `${shortCount(views)}浏览`,
      bindPostNumStr: `${shortCount(posts.get(topic.title) ?? 0)}条动态`,
    }))
}

/** What the entry pages show around their lists. */
export const home: Family = (api, { world }) => {
  const { games } = world

  api.post('/banner/getBanners', async c =>
    c.json(ok<BannerRecord[]>(banners.get((await input(c)).must('type', '缺少广告位')) ?? [])),
  )
  api.get('/quickLink/getQuickLinks', c => c.json(ok(quickLinks)))
  api.get('/wenda/listQuerySection', c =>
    c.json(ok<WendaSection[]>([...games.values()].map(({ gameId, name, logo }) => ({ gameId, name, logo })))),
  )
  // Somebody unknown is taken for a visitor of the biggest city.
  api.get('/post/getCity', c => c.json(ok(c.get('me')?.ipAddr.split(' ')[1] ?? '上海')))

  api.get('/topic/listQueryHotTopicForHome', c => c.json(ok(topicRecords(world))))
  api.get('/topic/listQueryRecommendTopicForHome', c =>
    c.json(
      ok(
        topicRecords(world)
          .sort((a, b) => Number(b.isOfficial) - Number(a.isOfficial))
          .slice(0, 15),
      ),
    ),
  )

  api.post('/activity/getActivitys', async c =>
    c.json(
      flat(
        paged(
          await input(c),
          activities.filter(({ title }) => title),
          'activityId',
          activityRecord,
        ),
      ),
    ),
  )
  api.get('/activity/getRecommendActivitys', c =>
    c.json(ok(activities.filter(({ isRecommended }) => isRecommended).map(activityRecord))),
  )

  const strips: { at: number; strip: RecomFeedEntry }[] = [
    { at: 3, strip: { recommendType: 'quest', quests } },
    {
      at: 8,
      strip: {
        recommendType: 'activity',
        activityList: activities.filter(({ isRecommended }) => isRecommended).map(activityRecord),
      },
    },
  ]
  api.post('/hot/getRecommendV3Pages', async c => {
    const me = c.get('me')
    const entries: (Post | RecomFeedEntry)[] = postsOf(world, me, inputOf({})).filter(({ isRecommend }) => isRecommend)
    for (const { at, strip } of strips) entries.splice(at, 0, strip)
    return c.json(
      flat(
        paged(
          await input(c),
          entries,
          entry => ('postId' in entry ? entry.postId : entry.recommendType),
          (entry): RecomFeedEntry =>
            'recommendType' in entry ? entry : { recommendType: 'post', ...rowOf(world, entry, me) },
        ),
      ),
    )
  })

  // Posters of linked videos: only those we hold a copy of, never an address that somebody sent.
  api.get('/image_forward/', c => {
    const copy = posterCopy(c.req.query('path') ?? '')
    if (!copy) throw new Refusal('image.notFound', '图片不存在')
    return c.redirect(`/res/${copy}`)
  })
}
