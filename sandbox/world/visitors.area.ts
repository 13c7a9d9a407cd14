import { DAY, HOUR, MINUTE } from '../clock'
import type { World } from '.'
import { defineArea } from './area'
import { people } from './people'

export interface Visit {
  visitorId: string
  time: number
}

/** Who has looked at whose home page. */
function createVisitors({ clock, notices }: World) {
  const visits = new Map<string, Visit[]>()
  /** Each visitor once, the latest first. */
  const of = (gamerId: string): readonly Visit[] => visits.get(gamerId) ?? []

  /** Records a visit. Somebody who comes again before the gamer has read the list is counted once. */
  function add(gamerId: string, visitorId: string) {
    if (gamerId === visitorId) return
    const unread = of(gamerId).slice(0, notices.unreadOf(gamerId).visitorNumber)
    const others = of(gamerId).filter(visit => visit.visitorId !== visitorId)
    visits.set(gamerId, [{ visitorId, time: clock.now() }, ...others])
    if (!unread.some(visit => visit.visitorId === visitorId)) notices.count(gamerId, 'visitorNumber')
  }

  const { gamerId } = people[0]!
  const seed = (visitor: number, ago: number) => clock.past(ago, () => add(gamerId, people[visitor]!.gamerId))
  seed(39, 12 * DAY)
  seed(7, 3 * DAY)
  seed(2, DAY + HOUR)
  seed(11, DAY)
  notices.read(gamerId, 'visitorNumber')
  seed(4, 2 * HOUR)
  seed(6, 10 * MINUTE)

  return { of, add }
}

declare module './area' {
  interface Areas {
    visitors: ReturnType<typeof createVisitors>
  }
}

export default defineArea('visitors', createVisitors)
