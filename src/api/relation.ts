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
