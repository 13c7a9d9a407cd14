export interface BannerRecord {
  id: string
  path: string
  linkUrl: string
}

export type BannerPlacement =
  | '首页顶部广告'
  | '推荐页Banner'
  | '话题页Banner'
  | '服务页Banner'
  | 'C2C首页顶部Banner'
  | 'C2C首页中部Banner'
  | '游戏Banner'
  | '任务页Banner'

export interface QuickLink {
  title: string
  pathImg: string
  linkUrl: string
  /** Not open yet. */
  isLock?: boolean
  /** Background of the lock badge, a CSS colour. */
  iconColor?: string
  isHot?: boolean
}

export interface BannerApi {
  'POST /banner/getBanners': { input: { type: BannerPlacement; gameId?: string }; reply: BannerRecord[] }
  'GET /quickLink/getQuickLinks': { reply: QuickLink[] }
}

declare module './contract' {
  interface Endpoints extends BannerApi {}
}
