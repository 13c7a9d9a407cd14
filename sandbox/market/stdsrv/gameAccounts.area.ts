import type { GameAccount } from '../../../src/api/gameAccount'
import { defineArea } from '../../world/area'
import { people } from '../../world/people'

declare module '../../world/area' {
  interface Areas {
    /** Everybody's game roles, oldest first. */
    gameAccounts: (GameAccount & { gamerId: string })[]
  }
}

export default defineArea('gameAccounts', () =>
  [
    { characterName: '柚子舰长', serverName: '猎户座一区' },
    { characterName: '阿柚的小号', serverName: '天琴座三区' },
  ].map((role, i) => ({ ...role, gameAccountId: String(90_001 + i), gameId: '1001', gamerId: people[0]!.gamerId })),
)
