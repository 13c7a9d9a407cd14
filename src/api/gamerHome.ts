import type { Id } from './common'
import type { Tag } from './gamer'
import type { GamerMarkInfo } from './member'
import type { AuthorInfo } from './post'

/** A gamer's profile as anybody may see it. */
export interface GamerHomeInfo extends GamerMarkInfo {
  gamerId: string
  /** The public UID. */
  gamerCode?: string
  nickName?: string
  avatar?: string
  isOfficial?: boolean
  /** "男" or "女". */
  sex?: string
  /** The age, as a caption. */
  birthMsg?: string
  starSign?: string
  city?: string
  /** The region that the gamer connects from. */
  ipAddress?: string
  signature?: string
  gamerTags?: Pick<Tag, 'name'>[]
  gamerIdentity?: AuthorInfo['gamerIdentity']
  /** The title that the gamer wears. */
  showTitle?: { logo?: string } | null
  titleNum?: number | null
  followCount?: number | null
  fansCount?: number | null
  isFollow?: boolean
  /** The account was deleted; nothing else is sent. */
  isCancellation?: boolean
}

export interface GamerHomeApi {
  /** Refuses an unknown gamer with "dataNotFound". */
  'POST /gamer/getPersonalHomePageGamerInfo': { input: { targetGamerId: Id }; reply: GamerHomeInfo }
}

declare module './contract' {
  interface Endpoints extends GamerHomeApi {}
}
