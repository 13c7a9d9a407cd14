import type { PageQuery } from './common'

/** A topic; counts come as texts, ready to be shown. */
export interface TopicRecord {
  topicId?: string
  /** The name without "#"; links and queries go by it. */
  title: string
  faceImg?: string
  isOfficial?: boolean
  official?: boolean
  creatorName?: string
  description?: string
  hotScoreStr?: string
  pageViewStr?: string
  bindPostNumStr?: string
  /** Place in the recommended list from 1, written by the app. */
  rank?: number
}

export interface TopicApi {
  'GET /topic/listQueryHotTopicForHome': { reply: TopicRecord[] }
  'GET /topic/listQueryRecommendTopicForHome': { reply: TopicRecord[] }
  'POST /topic/searchTopics': { input: { keyword: string }; reply: TopicRecord[] }
  'POST /topic/pageQueryTopicForSelect': { input: PageQuery & { title: string }; reply: TopicRecord[] }
  /** Its counts come without their words: "1.2万", where a list has "1.2万浏览". */
  'POST /topic/getTopicDetail': { input: { title: string }; reply: TopicRecord }
  'POST /topic/createTopic': { input: { title: string } }
}

declare module './contract' {
  interface Endpoints extends TopicApi {}
}
