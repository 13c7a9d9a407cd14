import type { PageQuery } from './common'

export interface ActivityRecord {
  activityId: string
  /** An article of its own, or a link. */
  activityType: 'TEXT' | 'URL'
  /** HTML of an article, or the address of a link. */
  content: string
  title: string
  fileImg?: string
  /** Replaces `fileImg` in the recommended strip. */
  recommendFileImg?: string
  startDtEndDtStr: string
}

export interface ActivityApi {
  'POST /activity/getActivitys': { input: PageQuery & { gameId?: string }; reply: ActivityRecord[] }
  'GET /activity/getRecommendActivitys': { reply: ActivityRecord[] }
  'GET /activity/getActivityDetail/:id': { reply: ActivityRecord }
}

declare module './contract' {
  interface Endpoints extends ActivityApi {}
}
