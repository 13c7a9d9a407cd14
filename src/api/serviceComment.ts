import type { Id, PageQuery } from './common'

/** A buyer's review of a standard order. */
export interface GamerProComment {
  customezAvuzeAvatar: string
  customezAvuzeNickName: string
  star: number
  content: string
  imgs?: string[]
  /** "2025-03-09 21:30:00". */
  createDt: string
}

/** Good, medium, bad. */
export type CommentType = 'HP' | 'ZP' | 'CP'

export interface C2cGamerComment {
  gamerAvatar: string
  gamerName: string
  star: number
  tags: string[]
  content: string
}

export interface C2cCommentTag {
  tagName: string
  count: number
}

export interface SkillsrvComment {
  gamerId: string
  gamerAvatar: string
  gamerNickName: string
  gamerExpLevelIco?: string
  createDt: string
  serviceExperience: number
  undertakingSpeed: number
  personnelAttitude: number
  averageStar: number
  content: string
  screenshotImgs?: string[]
}

export interface SkillsrvCommentSummary {
  skillsrvCommentCount: number
  averageStar: number
  averageUndertakingSpeed: number
  averageServiceExperience: number
  averagePersonnelAttitude: number
  /** The latest review. */
  skillsrvComment?: SkillsrvComment
}

export interface ServiceCommentApi {
  'POST /stzAvuze/getSrvOrderComments': {
    input: PageQuery & { qvpGamerId: Id; commentType?: CommentType | '' }
    reply: GamerProComment[]
  }
  'GET /stzAvuze/statisticsCommentStar/:gamerId': { reply: { hp: number; zp: number; cp: number } }

  'GET /c2c/gamer/:gamerId/lastComment': { reply: C2cGamerComment[] }
  'POST /c2c/gamer/comments': { input: PageQuery & { qvpGamerId: Id; tagName?: string }; reply: C2cGamerComment[] }
  'GET /c2c/comment/tag/top3Tags/:gamerId': { reply: C2cCommentTag[] }
  'GET /c2c/comment/tag/allTags/:gamerId': { reply: C2cCommentTag[] }

  'POST /skillsrvComment/getGamerSkillsrvCommentAvgStar': {
    input: { gamerId: Id; skillsrvId: Id }
    reply: SkillsrvCommentSummary
  }
  'POST /skillsrvComment/getGamerSkillsrvComments': {
    input: PageQuery & { skillsrvServiceGamerId: Id; skillsrvId: Id }
    reply: SkillsrvComment[]
  }
}

declare module './contract' {
  interface Endpoints extends ServiceCommentApi {}
}
