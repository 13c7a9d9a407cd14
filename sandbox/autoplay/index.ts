import type { Sandbox } from '../app'
import { guarded, MINUTE, SECOND } from '../clock'
import { Refusal } from '../reply'

/** How long a seller takes for a step, and staff for a decision. */
export const SELLER_DELAY = 4 * SECOND
export const STAFF_DELAY = MINUTE

/** Something that a seller or the staff would do next. */
export interface Turn {
  /** The seller whose turn it is; absent for staff. */
  gamerId?: string
  /** Since when it is their turn, by the sandbox's clock. */
  since: number
  delay: number
  /** Goes through the same rules as a person's call, and so ends the turn. */
  play(): void
}

/** The default export of a `*.autoplay.ts` file: lists the turns that are open right now. */
export type Player = (sandbox: Sandbox) => () => Iterable<Turn>

const players = Object.values(import.meta.glob<Player>('../**/*.autoplay.ts', { eager: true, import: 'default' }))

/**
 * Plays the other side, so that one person can live a whole trade: the staff, and every seeded seller as whom nobody
 * is logged in. What was already waiting at `start` is left alone, so the seeded orders stay in their states.
 */
export function createAutoplay(sandbox: Sandbox) {
  const { sessions, world } = sandbox
  const { clock } = world
  const seeded = new Set(world.gamers.keys())
  const listings = players.map(player => player(sandbox))
  let startedAt = Infinity
  let interval: NodeJS.Timeout | undefined

  const isAway = (gamerId: string) => seeded.has(gamerId) && !sessions.isLoggedIn(gamerId)
  const isDue = ({ gamerId, since, delay }: Turn) =>
    since >= startedAt && since + delay <= clock.now() && (!gamerId || isAway(gamerId))

  /** Plays the turns that are due. Tests call it after moving the clock. */
  function tick() {
    clock.catchUp()
    const failures: unknown[] = []
    for (const turn of listings.flatMap(list => [...list()]).filter(isDue)) {
      try {
        turn.play()
      } catch (error) {
        // A seller who may not act (an outdated contract) lets the deadline pass, as a person would have to.
        if (!(error instanceof Refusal)) failures.push(error)
      }
    }
    if (failures.length) throw failures[0]
  }

  return {
    tick,
    start() {
      startedAt = clock.now()
      interval ??= setInterval(guarded(tick), SECOND / 2).unref()
    },
    stop() {
      startedAt = Infinity
      clearInterval(interval)
      interval = undefined
    },
  }
}
