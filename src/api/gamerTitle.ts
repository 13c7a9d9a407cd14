/** One level of a title. */
export interface TitleRecord {
  titleId: string
  name: string
  logo: string
  titleCategoryId: string
  titleCategoryName?: string
  /** Present if the gamer holds this level. */
  titleRecordId?: string
  /** 0 for a title without levels. */
  titleLevelIndex: number
  intro: string
  /** The gamer wears it. */
  isShow: boolean
  /** When the gamer gained it. */
  createDt?: string
  curAchievementPoint: number
  /** The share of gamers who hold it: "12%". */
  titlePercentage: string
}

export interface TitleWallInfo {
  achievementPoints?: number
  /** The percentage of gamers with fewer points. */
  exceedRate?: number
  /** Each title once: the highest level that the gamer holds, else its first. */
  titleInfoList?: TitleRecord[]
  /** The one that the gamer wears. */
  showTitle?: TitleRecord
}

export interface GamerTitleApi {
  'GET /gamerTitleRecord/getGamerTitleInfoForMyTitlePage': { reply: TitleWallInfo }
  'POST /gamerTitleRecord/getGamerTitlesInfoForTitleWall': { input: { gamerId: string }; reply: TitleWallInfo }
  /** Every level, the lowest first. */
  'POST /gamerTitleRecord/getTitleDetail': { input: { titleId: string; gamerId: string }; reply: TitleRecord[] }
  'POST /gamerTitleRecord/setShowTitle': { input: { gamerId: string; titleRecordId: string; isShow: boolean } }
}

declare module './contract' {
  interface Endpoints extends GamerTitleApi {}
}
