import type { PageQuery } from './common'
import type { AuditStatus } from './skillsrvApply'

/** A club of the partner Dorwane. */
export interface DwClub {
  clubId: string
  clubName: string
  clubAvatar: string
  clubLevel: number
}

/** What a club's founder writes. */
export interface DeclarationContent {
  declaration: string
  /** A picture of the leader's contact. */
  presidentContactImg: string
  /** A picture of the club's group chat. */
  clubContactImg: string
}

/** An approved declaration, as everybody sees it. */
export interface ClubDeclarationCard extends DwClub, DeclarationContent {
  /** The leader's, like `name`. */
  avatar: string
  name: string
}

/** The user's own declaration for a game. */
export interface ClubDeclaration extends DeclarationContent {
  declarationId: string
  auditStatus?: AuditStatus
  rejectReason?: string
}

export interface ClubApi {
  /** "MASTER": the clubs that the user has founded. Refused with "gamerNotBindDW" without a partner account. */
  'POST /club/getGamerDwClubs': { input: { clubType: 'MASTER'; gameId: string }; reply: DwClub[] }
  'POST /clubDeclaration/pagedQueryClubDeclarations': {
    input: PageQuery & { gameId: string }
    reply: ClubDeclarationCard[]
  }
  'GET /clubDeclaration/getMyClubDeclaration/:gameId': { reply: ClubDeclaration | undefined }
  'POST /clubDeclaration/createClubDeclaration': { once: true; input: DeclarationContent & { clubId: string } }
  'POST /clubDeclaration/updateClubDeclaration': {
    input: DeclarationContent & { clubId: string; declarationId: string }
  }
  'POST /clubDeclaration/deleteClubDeclaration': { input: { declarationId: string } }
}

declare module './contract' {
  interface Endpoints extends ClubApi {}
}
