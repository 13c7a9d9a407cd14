/*
 * Types a game's news: the latest items, the categories, a paged list that can be filtered, and
 * single articles. Fetching an article and counting its view are separate requests, so a page that
 * needs both sends both.
 */
import type { PageQuery } from './common'

export interface Daynews {
  daynewsId: string
  title: string
  /** Opens in place of the detail page. */
  contentLink?: string
  /**
   * May be text, so `+ 1` could append a digit instead of adding.
   */
  browseNum?: number | string
  faceBigImg?: string
  gameName?: string
  /** "2025-03-09". */
  createDt?: string
}

export interface DaynewsDetail {
  title: string
  daynewsCategoryName?: string
  browseNum?: number | string
  /** HTML. */
  content: string
}

export interface DaynewsCategory {
  daynewsCategoryId: string
  name: string
}

/** Nothing stands for all games, or all categories. */
export interface DaynewsFilter {
  /**
   * Null has to be sent explicitly, as neither key may be left out.
   */
  gameId: string | null
  daynewsCategoryId: string | null
}

export interface DaynewsApi {
  'GET /daynews/getLatestThreeDaynews/:gameId': { reply: Daynews[] }
  'GET /daynews/getDaynewsCategorys/:gameId': { reply: DaynewsCategory[] }
  'POST /daynews/pagedQueryDaynewss': { input: PageQuery & DaynewsFilter; reply: Daynews[] }
  'GET /daynews/getDaynews/:daynewsId': { reply: DaynewsDetail }
  /** Counts a view. */
  'GET /daynews/daynewPv/:daynewsId': {}
}

declare module './contract' {
  interface Endpoints extends DaynewsApi {}
}
