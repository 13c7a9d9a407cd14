import type { Id } from './common'

export interface FollowedGamer {
  gamerId: string
  avatar: string
  nickName: string
  isOfficial?: boolean
}

/** The gamers on top of the follow feed. */
export interface HomeFollowGamers {
  gamerList: FollowedGamer[]
  hasMore: boolean
}

export interface RelationApi {
  'POST /relation/followGamer': { input: { gamerTargetId: Id } }
  'POST /relation/unfollowGamer': { input: { gamerTargetId: Id } }
  'GET /relation/listQueryHomeFollowGamerList': { reply: HomeFollowGamers }
}

declare module './contract' {
  interface Endpoints extends RelationApi {}
}
