import { defineArea } from '../../world/area'

declare module '../../world/area' {
  interface Areas {
    gamerHomes: {
      /** Ids of deleted accounts, which old links still name. */
      cancelled: Set<string>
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
  cancelled: new Set(['29999']),
  fansOf: gamerId => (earlierFans.get(gamerId) ?? 0) + world.community.follows.to(gamerId).size,
}))
