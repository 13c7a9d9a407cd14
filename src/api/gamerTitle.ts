/** One level of a title. */
export interface TitleLevelRecord {
  titleId: string
  /** Present if the gamer holds this level. */
  titleRecordId?: string
  /** 0 for a title without levels. */
  titleLevelIndex: number
  logo: string
  name: string
  curAchievementPoint: number
  /** When the gamer gained it. */
  createDt?: string
}

export interface GamerTitleApi {
  'POST /gamerTitleRecord/getTitleDetail': { input: { titleId: string; gamerId: string }; reply: TitleLevelRecord[] }
}

declare module './contract' {
  interface Endpoints extends GamerTitleApi {}
}
