import type { ApiResult } from '../../../src/api/common'
import type { CouponUseType } from '../../../src/api/coupon'
import type { Client } from '../../client'
import { DAY, SECOND } from '../../clock'
import { openSandbox } from '../../openSandbox'
import { createRandom } from '../../world/random'

/** One call, allowed or not. It may prepare itself by reading, but must change the world by its last call only. */
export type Move = () => Promise<Pick<ApiResult, 'code'>> | undefined

/** What one kind of order brings to the random play. */
export interface Moves {
  /** Each with its weight. A move that has nothing to act on returns nothing. */
  moves: Record<string, [weight: number, move: Move]>
  /** What a run must reach: every state of the transition table. */
  goals: readonly string[]
  /** The goals that are met right now, by orders made in this run. */
  reached(): Iterable<string>
  /** All that a refusal must leave as it is; compared as JSON. Money, coupons and chat messages are covered already. */
  snapshot(): unknown
  /** Everything that is wrong, beyond what the ledger finds by itself. */
  audit(): string[]
}

/** The default export of a `*.moves.ts` file. It may set the stage: log sellers in, hand out coupons. */
export type MovesOf = (game: Game) => Moves | Promise<Moves>

const JUNK = [-1, 0, 0.001, 1e21, '', 'abc', 'NaN', '__proto__', null, true, [], {}]

/** A sandbox with a few buyers, and chance that falls the same way for the same seed. */
export function createGame(seed: number) {
  const sandbox = openSandbox({ posts: 10 })
  const { world, sessions, app } = sandbox
  const random = createRandom(seed)
  const clients = new Map<string, Client>()

  /** Never during a call: a login sends a message, for which a refusal would be blamed. */
  function renewLogins() {
    for (const [gamerId, gamer] of world.gamers)
      if (!sessions.isLoggedIn(gamerId)) clients.set(gamerId, sandbox.caller(sessions.open(gamer)))
  }
  renewLogins()

  const buyers = [...world.accounts]
    .filter(([, account]) => account.isRealNameAuthed)
    .slice(0, 4)
    .map(([gamerId]) => gamerId)
  // The last one stays poor.
  for (const gamerId of buyers.slice(0, -1)) world.ledger.deposit(gamerId, 20_000_00, { type: '充值', summary: '充值' })

  async function control(path: string, body: object) {
    const response = await app.request(`/sandbox/${path}`, { method: 'POST', body: JSON.stringify(body) })
    return { code: 'succ', ...((await response.json()) as { code?: string }) }
  }

  return {
    sandbox,
    random,
    /** Their gamer ids. */
    buyers,
    /** Calls the real routes as this gamer. */
    as: (gamerId: string): Client => clients.get(gamerId)!,
    staff: (area: string, id: string, action: string, body: object = {}) =>
      control(`staff/${area}/${id}/${action}`, body),
    /** Every buyer gets each coupon of this kind. */
    giveCoupons(useType: CouponUseType) {
      const { coupons } = world
      for (const buyerId of buyers)
        for (const offer of coupons.offers.values())
          if (offer.useType === useType && !coupons.ownedBy(buyerId).some(({ offerId }) => offerId === offer.id))
            coupons.receive(buyerId, offer)
    },

    /** Mostly seconds or minutes, now and then days. */
    async moveClock() {
      const result = await control('clock', { seconds: Math.ceil(((4 * DAY) / SECOND) ** (random.next() ** 1.5)) })
      renewLogins()
      return result
    },
    /** Mostly one of the newest, so that orders get far before the clock ends them. */
    recent: <Item>(items: readonly Item[]): Item | undefined =>
      random.one(random.chance(0.85) ? items.slice(-4) : items),
    /** Now and then replaces one field by something that no app would send. */
    spoil: (input: object): object =>
      random.chance(0.1) ? { ...input, [random.one(Object.keys(input))]: random.one(JUNK) } : input,
  }
}
export type Game = ReturnType<typeof createGame>
