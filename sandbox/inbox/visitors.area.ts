/*
 * Keeps a feed of home page visitors for each gamer and seeds that of the first player.
 */
import { DAY, HOUR, MINUTE } from '../clock'
import type { World } from '../world'
import { defineArea } from '../world/area'
import { people } from '../world/people'
import { createFeed, hearsOf } from './feed'

/** Who has looked at whose home page. */
function createVisitors(world: World) {
  const { clock, notices } = world
  const visits = createFeed<{ gamerId: string }>(world, 'visitorNumber')
  const add = (gamerId: string, visitorId: string) => {
    // The visitor is the key, so a second visit replaces the first and moves to the front.
    if (hearsOf(world, gamerId, visitorId)) visits.add(gamerId, visitorId, { gamerId: visitorId })
  }

  const { gamerId } = people[0]!
  const seed = (visitor: number, ago: number) => clock.past(ago, () => add(gamerId, people[visitor]!.gamerId))
  seed(39, 12 * DAY)
  seed(7, 3 * DAY)
  seed(2, DAY + HOUR)
  seed(11, DAY)
  // Must stay between the seeds: the four visits above become read, and the two below stay unread.
  notices.read(gamerId, 'visitorNumber')
  seed(4, 2 * HOUR)
  seed(6, 10 * MINUTE)

  return { of: visits.of, add }
}

declare module '../world/area' {
  interface Areas {
    visitors: ReturnType<typeof createVisitors>
  }
}

export default defineArea('visitors', createVisitors)
