import type { MvGameRole } from '../../../src/api/member'
import { DAY, HOUR, MINUTE } from '../../clock'
import { defineArea } from '../../world/area'
import type { Claim } from './giftbags'

interface Growth {
  type: string
  value: number
  at: number
}

interface Members {
  /** Who gets a gamer's gifts and goods in a game, by gamer and game. */
  defaultRoles: Map<string, MvGameRole>
  /** When the account was bound, by gamer. */
  joinedAt: Map<string, number>
  /** Newest first. */
  growth: Map<string, Growth[]>
  growthOf: (gamerId: string) => number
  /** The gift bags received, newest first. */
  claims: Claim[]
  join: (gamerId: string) => void
}

declare module '../../world/area' {
  interface Areas {
    members: Members
  }
}

const WELCOME = 100
const causes = ['游戏内充值', '每日登录', '参与活动', '完成对局'] as const

/** Members to begin with, whose growth value puts them on different levels. */
const seeds: [gamerId: string, growth: number][] = [
  ['20001', 4260], // V2
  ['20010', 420], // M2
  ['20011', 1980], // V1
  ['20012', 62_000], // V5
]

export default defineArea('members', ({ clock }) => {
  const growth = new Map<string, Growth[]>()
  const joinedAt = new Map<string, number>()
  const now = clock.now()
  for (const [gamerId, total] of seeds) {
    joinedAt.set(gamerId, now - 4 * DAY)
    const part = Math.floor(total / 25)
    const gains = Array.from({ length: 24 }, (_, i) => ({
      type: causes[i % causes.length]!,
      value: i ? part : total - WELCOME - 23 * part,
      at: now - i * 9 * (DAY + 7 * MINUTE) - HOUR,
    }))
    growth.set(gamerId, [...gains, { type: '绑定账号', value: WELCOME, at: now - 230 * DAY }])
  }

  const claimed = (giftbagId: string, daysAgo: number) => ({
    gamerId: '20001',
    giftbagId,
    at: now - daysAgo * (DAY + MINUTE),
  })
  return {
    defaultRoles: new Map(),
    joinedAt,
    growth,
    growthOf: gamerId => (growth.get(gamerId) ?? []).reduce((sum, { value }) => sum + value, 0),
    claims: [
      ...[2, 1].map(day => claimed(`1001-LOGIN-${day}`, 5 - day)),
      ...[40, 70, 100, 130, 160, 190].flatMap(ago => [
        claimed('1001-EXCLUSIVE-V2', ago),
        claimed('1002-EXCLUSIVE-V1', ago + 3),
      ]),
      claimed('1001-LEVEL-M1', 230),
      claimed('1001-LEVEL-M2', 420),
    ],
    join(gamerId) {
      if (joinedAt.has(gamerId)) return
      joinedAt.set(gamerId, clock.now())
      growth.set(gamerId, [{ type: '绑定账号', value: WELCOME, at: clock.now() }])
    },
  }
})
