import type { MvGiftbag, MvGiftbagItem, MvLevelCode } from '../../../src/api/member'
import { DAY } from '../../clock'
import { formatDate, formatMonth } from '../../dates'
import { mustExist, Refusal } from '../../reply'
import type { Gamer, World } from '../../world'
import { levelAt, LEVELS, rankOf } from './levels'
import { defaultRoleOf } from './roles'

/** "EXCLUSIVE": one a month for each of the V levels reached. "LOGIN": one for each day of a series. "LEVEL": one for ever. */
interface Giftbag {
  giftbagId: string
  kind: 'EXCLUSIVE' | 'LOGIN' | 'LEVEL'
  gameId: string
  name: string
  /** In whole yuan. */
  price: number
  items: MvGiftbagItem[]
  /** Of a VIP or a level's gift bag. */
  level?: MvLevelCode
  /** Of a login gift bag, from 1. */
  day?: number
}

/** The games with gift bags. The third has no roles, the last no login series. */
export const GIFT_GAMES = ['1001', '1002', '1003', '1006']
const NO_LOGIN_SERIES = '1006'
const SERIES = 7

const things = [
  ['金币', 'coins'],
  ['补给箱', 'gift'],
  ['招募券', 'ticket'],
  ['限定徽章自选礼盒', 'shield-star'],
  ['经验加成', 'trophy'],
] as const
const items = (count: number, quantity: number): MvGiftbagItem[] =>
  things
    .slice(0, count)
    .map(([name, icon], i) => ({ name, img: `static/img/rights/${icon}.png`, quantity: i ? quantity : quantity * 500 }))

const giftbags: Giftbag[] = GIFT_GAMES.flatMap(gameId => {
  const bag = (giftbagId: string, rest: Omit<Giftbag, 'giftbagId' | 'gameId'>) => ({
    giftbagId: `${gameId}-${giftbagId}`,
    gameId,
    ...rest,
  })
  const ofLevel = (kind: 'EXCLUSIVE' | 'LEVEL', level: MvLevelCode) => {
    const rank = rankOf(level)
    const name = kind === 'EXCLUSIVE' ? `${level}礼包` : `${level}升级礼包`
    return bag(`${kind}-${level}`, {
      kind,
      level,
      name,
      price: 6 + rank * 10,
      items: items(Math.min(rank + 1, 5), rank + 1),
    })
  }
  return [
    ...LEVELS.filter(level => level.startsWith('V')).map(level => ofLevel('EXCLUSIVE', level)),
    ...Array.from({ length: gameId === NO_LOGIN_SERIES ? 0 : SERIES }, (_, i) =>
      bag(`LOGIN-${i + 1}`, {
        kind: 'LOGIN',
        day: i + 1,
        name: `第${i + 1}天`,
        price: 2,
        items: items(1 + (i % 4), i + 1),
      }),
    ),
    ...LEVELS.map(level => ofLevel('LEVEL', level)),
  ]
})

export const hasGiftbags = (gameId: string, kind: string) =>
  giftbags.some(bag => bag.gameId === gameId && (!kind || bag.kind === kind))

export interface Claim {
  gamerId: string
  giftbagId: string
  at: number
}

/** The days in a row on which a member has logged in. Members here never miss a day. */
export function loginDaysOf({ members, clock }: World, gamerId: string) {
  const since = members.joinedAt.get(gamerId)
  return since === undefined ? 0 : Math.min(SERIES, 1 + Math.round((dayOf(clock.now()) - dayOf(since)) / DAY))
}
const dayOf = (time: number) => new Date(`${formatDate(time)}T12:00`).getTime()

const growthOf = (world: World, gamerId: string) => world.members.growthOf(gamerId)
const isReached = (world: World, gamerId: string, { level, day }: Giftbag) =>
  level ? rankOf(level) <= rankOf(levelAt(growthOf(world, gamerId))) : day! <= loginDaysOf(world, gamerId)

function isClaimed({ members, clock }: World, gamerId: string, { giftbagId, kind }: Giftbag) {
  const isInForce = (at: number) => kind !== 'EXCLUSIVE' || formatMonth(at) === formatMonth(clock.now())
  return members.claims.some(one => one.gamerId === gamerId && one.giftbagId === giftbagId && isInForce(one.at))
}

const canClaim = (world: World, gamerId: string, bag: Giftbag) =>
  isReached(world, gamerId, bag) && !isClaimed(world, gamerId, bag)

const toGiftbag = (world: World, gamerId: string, bag: Giftbag): MvGiftbag => ({
  giftbagId: bag.giftbagId,
  giftbagName: bag.name,
  isClaim: canClaim(world, gamerId, bag),
  giftbagItems: bag.items,
  memberLevel: bag.kind === 'LEVEL' ? bag.level : undefined,
})

/** A game's gift bags for a member: those of the levels reached, and the whole login series. */
export function giftbagsOf(world: World, gamerId: string, gameId: string) {
  const ofKind = (kind: Giftbag['kind']) =>
    giftbags
      .filter(bag => bag.gameId === gameId && bag.kind === kind && (kind === 'LOGIN' || isReached(world, gamerId, bag)))
      .map(bag => toGiftbag(world, gamerId, bag))
  return { exclusiveGiftbags: ofKind('EXCLUSIVE'), login: ofKind('LOGIN'), levelGiftbags: ofKind('LEVEL') }
}

const findGiftbag = (giftbagId: string) => giftbags.find(bag => bag.giftbagId === giftbagId)

export function claimGiftbag(world: World, me: Gamer, giftbagId: string): MvGiftbagItem[] {
  const bag = mustExist(findGiftbag(giftbagId), '礼包不存在')
  if (!isReached(world, me.gamerId, bag)) throw new Refusal('giftbag.notReached', '还没有达到领取条件')
  if (isClaimed(world, me.gamerId, bag)) throw new Refusal('giftbag.claimed', '礼包已领取')
  if (!defaultRoleOf(world, me, bag.gameId)) throw new Refusal('giftbag.noRole', '请先绑定角色')
  world.members.claims.unshift({ gamerId: me.gamerId, giftbagId, at: world.clock.now() })
  return bag.items
}

/** A member's claims of the last year, the newest first. */
export function claimsOf({ members, clock }: World, gamerId: string) {
  const since = clock.now() - 365 * DAY
  return members.claims
    .filter(one => one.gamerId === gamerId && one.at > since)
    .map(one => ({ ...one, bag: findGiftbag(one.giftbagId)! }))
}
/** "连续登录第2天": in the record, a day alone would say too little. */
export const recordName = ({ kind, name }: Giftbag) => (kind === 'LOGIN' ? `连续登录${name}` : name)
export const worthOf = (claims: ReturnType<typeof claimsOf>) => claims.reduce((sum, { bag }) => sum + bag.price, 0)
