import type { KfRatingResult } from '../../src/api/kfConsult'
import type { KfMessage } from '../../src/api/kfSession'
import type { Message } from '../chat/rooms'

/** A customer-service agent. Users know the name and picture given here, never the gamer behind them. */
export interface Butler {
  /** The gamer who logs in as this butler. */
  kfId: string
  /** The chat account that stands for the butler towards users. */
  proxyId: string
  name: string
  avatar: string
  gameIds: string[]
  /** With this many open sessions the butler is busy. */
  capacity: number
  /** Consultations from before the sandbox's history. */
  earlierReceptions: number
  /** In percent. */
  applauseRate: number
}

/** A message of a session. */
export interface Entry {
  /** Increases over all sessions. */
  serial: number
  at: number
  dir: KfMessage['dir']
  /** Its copy in the user's chat, which knows who has read it and whether it was withdrawn. */
  message: Message
  /** What the session shows in place of the copy's content. */
  content?: Message['content']
  uid?: string
  isKfRead: boolean
}

export interface Session {
  sessionId: string
  gamerId: string
  gameId: string
  butler: Butler
  startedAt: number
  isOpen: boolean
  /** Oldest first. */
  entries: Entry[]
  rating?: KfRatingResult & { at: number }
  /** What staff did about a negative rating. */
  handling?: { result: string; at: number }
}

export const unreadIn = ({ entries }: Session) => entries.filter(({ isKfRead }) => !isKfRead)
