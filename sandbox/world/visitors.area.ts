import { DAY, HOUR, MINUTE } from '../clock'
import type { World } from '.'
import { defineArea } from './area'
import { createFeed, hearsOf } from './feed'
import { people } from './people'

/** Who has looked at whose home page. */
function createVisitors(world: World) {
  const { clock, notices } = world
  const visits = createFeed<{ gamerId: string }>(world, 'visitorNumber')
  const add = (gamerId: string, visitorId: string) => {
    if (hearsOf(world, gamerId, visitorId)) visits.add(gamerId, visitorId, { gamerId: visitorId })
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

  return { of: visits.of, add }
}

declare module './area' {
  interface Areas {
    visitors: ReturnType<typeof createVisitors>
  }
}

export default defineArea('visitors', createVisitors)
