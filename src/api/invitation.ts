import type { Id } from './common'

/** A gamer who can be asked to answer a question. */
export interface InvitedReplier {
  gamerId: string
  gamerAvatar: string
  gamerName: string
  signature?: string
  isInvited?: boolean
}

export interface InvitationApi {
  'GET /wenda/listQueryInvitedReplier/:postId': { reply: InvitedReplier[] }
  'POST /wenda/invitedReplier': { input: { postId: Id; gamerIdList: string[] } }
}

declare module './contract' {
  interface Endpoints extends InvitationApi {}
}
