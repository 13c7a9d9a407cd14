export interface Daynews {
  daynewsId: string
  title: string
  /** Opens in place of the detail page. */
  contentLink?: string
  browseNum?: number
}

export interface DaynewsApi {
  'GET /daynews/getLatestThreeDaynews/:gameId': { reply: Daynews[] }
  /** Counts a view. */
  'GET /daynews/daynewPv/:daynewsId': {}
}

declare module './contract' {
  interface Endpoints extends DaynewsApi {}
}
