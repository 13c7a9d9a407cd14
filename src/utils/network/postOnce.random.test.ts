import { beforeAll, expect, it, vi } from 'vitest'

vi.mock('@/utils/ui/confirm', () => ({ confirm: () => Promise.resolve(true) }))

/** One request on its way. The server acts once for each id, and a refused try doesn't count. */
interface Try {
  id: number
  tab: number
  state: 'under way' | 'acted' | 'refused'
  /** The app no longer listens: it was answered, gave up, or was started anew. */
  isOver?: boolean
  answer: (result: object) => void
  fail: (error: object) => void
}

const MINUTE = 60_000
const HOUR = 60 * MINUTE
const STORIES = 700
const STEPS = 14

let receive: (requestId: number) => Promise<unknown>
type App = typeof import('./postOnce')
const apps: App[] = []
let started = 0
/** What the app remembers is in the storage only, so an app that was open long ago will do for a new one. */
const startApp = () => apps[started++ % apps.length]!

beforeAll(async () => {
  for (let i = 0; i < 16; i++) {
    vi.resetModules()
    const { http } = await import('./http')
    const post = (_: string, { requestId }: { requestId: number }) => receive(requestId)
    vi.spyOn(http, 'post').mockImplementation(post as unknown as typeof http.post)
    apps.push(await import('./postOnce'))
  }
})

/** Numbers from 0 to 1, the same for each seed. */
function random(seed: number) {
  let state = seed + 1
  return () => (state = (state * 48271) % 2147483647) / 2147483647
}

let now = 1_800_000_000_000

/** Plays one purchase with two tabs. Returns the steps that led to a fault. */
async function play(seed: number, pays: boolean) {
  const next = random(seed)
  const steps: string[] = []
  const tries: Try[] = []
  const triedAt = new Map<number, number>()
  const told = new Set<number>()
  const tabs = [startApp(), startApp()]
  localStorage.clear()
  now += 100 * HOUR

  function checked(id: number): string | undefined {
    if (told.has(id)) return 'sent again after its success was told'
    const lasts = pays ? 24 * HOUR : 10 * MINUTE
    const mayArrive = (other: Try) =>
      other.id !== id && other.state !== 'refused' && !told.has(other.id) && now - triedAt.get(other.id)! < lasts
    return tries.some(mayArrive) ? 'sent anew while an earlier try may still arrive' : undefined
  }

  for (let step = 0; step < STEPS; step++) {
    now += 1000
    vi.setSystemTime(now)
    const choice = next()
    const index = Math.floor(next() * tries.length)
    const tab = Math.floor(next() * 2)
    const one = tries[index]
    if (!one || choice < 0.3) {
      let fault: string | undefined
      receive = id => {
        fault = checked(id)
        triedAt.set(id, now)
        return new Promise((answer, fail) => tries.push({ id, tab, state: 'under way', answer, fail }))
      }
      const done = tabs[tab]!.postOnce('/post/bounty/createBounty', { postId: '1', amount: 6 }, { pays })
      const { id } = tries.at(-1)!
      done.then(
        () => told.add(id),
        () => {},
      )
      steps.push(`tab ${tab} sends try ${tries.length - 1}`)
      if (fault) return [...steps, fault]
    } else if (choice < 0.55 && one.state === 'under way') {
      const hasActed = tries.some(({ id, state }) => id === one.id && state === 'acted')
      one.state = !hasActed && next() < 0.35 ? 'refused' : 'acted'
      steps.push(`the server has ${one.state} on try ${index}`)
    } else if (choice < 0.75 && one.state !== 'under way' && !one.isOver) {
      one.isOver = true
      if (one.state === 'acted') one.answer({ code: 'succ' })
      else one.fail({ code: 'busy' })
      steps.push(`try ${index} is answered`)
    } else if (choice < 0.87 && !one.isOver) {
      one.isOver = true
      one.fail({ code: 'server_no_response' })
      steps.push(`try ${index} is given up`)
    } else if (choice < 0.93) {
      tabs[tab] = startApp()
      for (const other of tries) other.isOver ||= other.tab === tab
      steps.push(`tab ${tab} starts anew`)
    } else {
      const minutes = choice < 0.97 ? 6 : 25 * 60
      now += minutes * MINUTE
      steps.push(`${minutes} minutes pass`)
    }
    for (let turn = 0; turn < 8; turn++) await Promise.resolve()
  }
  return undefined
}

it.each([
  ['a payment', true],
  ['what costs nothing', false],
])('%s happens once, whatever is slow, lost, refused or started anew in two tabs', async (_, pays) => {
  vi.useFakeTimers({ toFake: ['Date'] })
  const faults: string[][] = []
  for (let seed = 0; seed < STORIES; seed++) faults.push((await play(seed, pays)) ?? [])
  vi.useRealTimers()
  // The shortest one says most.
  expect(faults.filter(steps => steps.length).sort((a, b) => a.length - b.length)[0]).toBeUndefined()
})
