import type { Id } from './common'

export interface TipOffReason {
  tipOffReasonId: Id
  name: string
}

/** A report of a gamer, or of something that a gamer wrote. */
export interface TipOff {
  /** The reporter. */
  gamerId: Id
  tipoffGamerId: Id | null
  tipOffReasonId: Id
  description: string
  /** "FW" is the gamer, "DT" a post or game review, "PL" a comment. */
  tipoffSource: string
  /** Empty for "FW". */
  sourceId: Id
  fileImgs: { fileId: string; fileName?: string }[]
}

export interface TipOffApi {
  'GET /tipOff/getTipOffReasons': { reply: TipOffReason[] }
  'POST /tipOff/createTipOff': { once: true; input: TipOff }
}

declare module './contract' {
  interface Endpoints extends TipOffApi {}
}
