import { defineArea } from '../../world/area'

declare module '../../world/area' {
  interface Areas {
    gamerHomes: {
      fansOf(gamerId: string): number
    }
  }
}

/** Fans from before the world began: a star and the official account. */
const earlierFans = new Map([
  ['20003', 12_500],
  ['20017', 286_000],
])

export default defineArea('gamerHomes', world => ({
  fansOf: gamerId => (earlierFans.get(gamerId) ?? 0) + world.community.follows.to(gamerId).size,
}))
