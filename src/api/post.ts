import type { GameInfo } from './game'
import type { IdentityType } from './gamer'

export interface AuthorInfo {
  gamerId: string
  gamerName: string
  gamerAvatar: string
  isOfficial?: boolean
  isFollow?: boolean
  gamerIdentity?: 'SIGN' | 'STAR'
  dwClubName?: string
  identityTypes?: IdentityType[]
}

export interface PostMediaInfo { source: 'velt' | 'bilibili'; posterUrl: string; url?: string; duration?: number; width?: number; height?: number }

export interface PostRedPacketInfo {
  redPacketId?: string
  status: 'wait_receive' | 'received' | 'expires' | 'all_received'
  /** Won by commenting or by liking. */
  receiveType?: 'PL' | 'DZ'
}

/** One row of a post list. Advertisements and people to follow ride in the same lists, told apart by `dataType`. */
export interface PostRecord {
  postId: string
  dataType: 'post' | 'wenda' | 'game_comment' | 'ad' | 'recommendGamerList'
  title?: string
  summary?: string
  /** The summary was cut short. */
  showApostrophe?: boolean
  content?: string
  topicList?: string[]
  isRecommend?: boolean
  isFeatured?: boolean
  postImgs?: string[]
  coverImg?: string
  isVideo?: boolean
  mediaInfo?: PostMediaInfo
  createDtStr?: string
  ipAddr?: string
  isCurrentUser?: boolean
  authorInfo?: AuthorInfo
  gameInfo?: Pick<GameInfo, 'gameId' | 'name' | 'logo'>
  wendaStatus?: 'pending' | 'resolved' | 'expired'
  wendaStatusStr?: string
  wendaAdoptComment?: { gamerName: string; content: string }
  wendaDeadlineDtStr?: string
  rewardAmount?: number
  extInfos?: { RP?: PostRedPacketInfo }
  extType?: string
  commentNum?: number
  isThumbsUp?: boolean
  thumbsUpNum?: number | string
  adInfo?: { adId: string; img: string; linkUrl: string }
  recommendGamerList?: { gamerId: string; gamerAvatar: string; gamerName: string; isOfficial?: boolean; isFollow?: boolean }[]
}
