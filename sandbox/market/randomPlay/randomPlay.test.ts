// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createGame, type Game, type Moves, type MovesOf } from './game'

const files = import.meta.glob<MovesOf>('../**/*.moves.ts', { eager: true, import: 'default' })
const STEPS = 1500
const RUNS = 2
/** Any change to the moves or the seeds deals other cards, so a rare state gets more runs. */
const MAX_RUNS = 6

// Time passes only when a move says so.
beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2025, 5, 1, 12) }))
afterEach(() => void vi.useRealTimers())

function pickMove({ random }: Game, { moves }: Moves) {
  const entries = Object.entries(moves)
  let left = random.next() * entries.reduce((sum, [, [weight]]) => sum + weight, 0)
  const [name, [, move]] = entries.find(([, [weight]]) => (left -= weight) < 0)!
  return { name, move }
}

/** Plays mostly the moves of one file, with the others' in between. Returns the goals that it missed. */
async function play(file: string, seed: number): Promise<string[]> {
  const game = createGame(seed)
  const { ledger, coupons, chat } = game.sandbox.world
  const kinds = new Map<string, Moves>()
  for (const [name, movesOf] of Object.entries(files)) kinds.set(name, await movesOf(game))
  const all = [...kinds.values()]
  const main = kinds.get(file)!
  const missed = new Set(main.goals)
  const snapshot = (kind: Moves) =>
    JSON.stringify([
      ledger.bookingCount(),
      chat.messages.size,
      game.buyers.map(gamerId => coupons.ownedBy(gamerId).map(coupons.stateOf)),
      kind.snapshot(),
    ])

  for (let step = 0; step < STEPS; step++) {
    const kind = game.random.chance(0.85) ? main : game.random.one(all)
    const { name, move } = game.random.chance(0.06) ? { name: 'clock', move: game.moveClock } : pickMove(game, kind)
    const before = snapshot(kind)
    const code = (await move())?.code ?? 'succ'
    const where = `seed ${seed}, step ${step}: ${name} answered ${code}`

    expect(['error', 'invalidticket', 'staff.unknown'], where).not.toContain(code)
    const after = code === 'succ' ? before : snapshot(kind)
    if (after !== before) expect(JSON.parse(after), where).toEqual(JSON.parse(before))
    expect([...ledger.audit(), ...all.flatMap(kind => kind.audit())], where).toEqual([])
    for (const goal of main.reached()) missed.delete(goal)
  }
  return [...missed]
}

test.each(Object.keys(files))(
  'random calls and clock moves keep the books right and reach every state: %s',
  async file => {
    let missed = await play(file, 1)
    for (let seed = 2; seed <= (missed.length ? MAX_RUNS : RUNS); seed++) {
      const missedAgain = await play(file, seed)
      missed = missed.filter(goal => missedAgain.includes(goal))
    }
    expect(missed).toEqual([])
  },
  180_000, // all of it is computing, which a busy machine stretches
)
