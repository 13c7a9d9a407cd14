import type { Id } from './common'

/** What the app logs in to the chat with. */
export interface ChatSignature {
  sdkAppid: number
  gamerId: Id
  userSig: string
}

export interface ImApi {
  'GET /im/genUserSig': { reply: ChatSignature }
}

declare module './contract' {
  interface Endpoints extends ImApi {}
}
