import type { TopicApi, TopicRecord } from '../../../src/api/topic'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { contains } from '../../search'
import type { World } from '../../world'
import type { Topic } from '../../world/community'
import { addTopic } from '../../world/community/topics'
import { shortCount } from './format'

function countPosts({ community }: World) {
  const counts = new Map<string, number>()
  for (const { topicList } of community.posts)
    for (const title of topicList) counts.set(title, (counts.get(title) ?? 0) + 1)
  return (title: string) => counts.get(title) ?? 0
}

/** The topics that hold `keyword`: one of exactly that title first, then the hottest. */
function topicRecords(world: World, keyword = ''): TopicRecord[] {
  const postsIn = countPosts(world)
  const heat = ({ title, views }: Topic) => views / 20 + postsIn(title) * 120
  return world.community.topics
    .filter(({ title }) => contains(title, keyword))
    .sort((a, b) => Number(b.title === keyword) - Number(a.title === keyword) || heat(b) - heat(a))
    .map(({ views, ...topic }) => ({
      ...topic,
      hotScoreStr: shortCount(Math.round(heat({ views, ...topic }))),
      pageViewStr: `${shortCount(views)}浏览`,
      bindPostNumStr: `${shortCount(postsIn(topic.title))}条动态`,
    }))
}

export default serve<TopicApi>(({ world }) => ({
  'GET /topic/listQueryHotTopicForHome': { public: () => topicRecords(world) },
  'GET /topic/listQueryRecommendTopicForHome': {
    public: () =>
      topicRecords(world)
        .sort((a, b) => Number(b.isOfficial) - Number(a.isOfficial))
        .slice(0, 15),
  },
  'POST /topic/searchTopics': {
    public: ({ input }) => (input.text('keyword') ? topicRecords(world, input.text('keyword')) : []),
  },
  'POST /topic/pageQueryTopicForSelect': ({ input }) => paged(input, topicRecords(world, input.text('title')), 'title'),

  'POST /topic/getTopicDetail': {
    public({ input }): TopicRecord {
      const found = world.community.topics.find(({ title }) => title === input.text('title'))
      if (!found) throw new Refusal('topic.getTopicDetail.notFound', '话题不存在')
      found.views++
      const { views, ...topic } = found
      return { ...topic, pageViewStr: shortCount(views), bindPostNumStr: shortCount(countPosts(world)(topic.title)) }
    },
  },

  // A title that exists is no error: the caller wants to use it either way.
  'POST /topic/createTopic': ({ me, input }) => {
    const title = input.text('title')
    if (!/^[\u4e00-\u9fa5a-z\d]{1,15}$/i.test(title))
      throw new Refusal('param.error', '话题只能包含1到15个汉字、字母或数字')
    addTopic(world.community.topics, title, me.nickName)
  },
}))
