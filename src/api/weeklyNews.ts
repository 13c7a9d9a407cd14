/** One issue of the weekly guide. */
export interface WeeklyGuide {
  weeklyId: string
  /** "03.03-03.09". */
  weeklyDt: string
  title: string
  /** The whole issue as HTML. */
  content: string
}

export interface WeeklyNews {
  weeklyNewsId: string
  title: string
  summary: string
  fileImg?: string
}

export interface WeeklyNewsDetail extends Omit<WeeklyNews, 'weeklyNewsId'> {
  /** HTML. */
  content: string
  source?: string
}

/** For holders of a club card; others are refused with a code that contains "memberCardIsNull". */
export interface WeeklyNewsApi {
  /** Without an id, the newest issue. */
  'POST /weeklyNews/getWeeklyDetail': { input: { weeklyId: string }; reply: WeeklyGuide }
  'POST /weeklyNews/getWeeklyNewsList': { input: { weeklyId: string }; reply: WeeklyNews[] }
  'GET /weeklyNews/getWeeklyNewsDetail/:weeklyNewsId': { reply: WeeklyNewsDetail }
}

declare module './contract' {
  interface Endpoints extends WeeklyNewsApi {}
}
