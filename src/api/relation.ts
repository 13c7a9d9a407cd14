import type { Id, PageQuery } from './common'
import type { AuthorInfo } from './post'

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

/** A fan, or a followed gamer. */
export interface RelationGamerRow {
  gamerTargetId: string
  avatar?: string
  nickName: string
  gamerIdentity?: AuthorInfo['gamerIdentity']
  signature?: string
  followStatus: 'mutual' | 'oneWay' | 'single'
  /** Of a fan: when the following began. */
  createDtStr?: string
}

/** A gamer who is followed and follows back. */
export interface Friend extends Pick<RelationGamerRow, 'avatar' | 'nickName' | 'gamerIdentity' | 'signature'> {
  gamerId: string
  onlineStatus: 'ON' | 'OFF'
}

export interface RelationApi {
  'POST /relation/getMyFriendList': { input: PageQuery; reply: Friend[] }
  'POST /relation/getMyFansList': { input: PageQuery; reply: RelationGamerRow[] }
  'POST /relation/getMyFollowList': { input: PageQuery; reply: RelationGamerRow[] }
  'POST /relation/followGamer': { input: { gamerTargetId: Id } }
  'POST /relation/unfollowGamer': { input: { gamerTargetId: Id } }
  'GET /relation/listQueryHomeFollowGamerList': { reply: HomeFollowGamers }
}

declare module './contract' {
  interface Endpoints extends RelationApi {}
}
