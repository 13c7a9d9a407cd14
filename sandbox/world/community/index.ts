import type { World } from '..'
import { createLinks, type Links } from './links'
import { createPosts, type Post } from './posts'
import { topics, type Topic } from './topics'

export type { Links, Post, Topic }

export interface Community {
  /** Newest first. */
  posts: Post[]
  topics: Topic[]
  /** Post id -> gamers who like it. */
  likes: Links
  /** Gamer id -> gamers. */
  follows: Links
  /** Gamer id -> gamers not to be seen. */
  blocks: Links
  /** Gamer id -> games whose circle was joined. */
  circles: Links
}

export function createCommunity(world: World, posts?: number): Community {
  const [people, gameIds] = [[...world.gamers.values()], [...world.games.keys()]]
  const [likes, follows, blocks, circles] = [createLinks(), createLinks(), createLinks(), createLinks()]
  people.forEach(({ gamerId }, i) => {
    // Every tenth follows nobody and is in no circle; the one before is in a single circle.
    if (i % 10 === 2) return
    for (let step = 1; step <= 3 + (i % 6); step++)
      follows.add(gamerId, people[(i + step * step) % people.length]!.gamerId)
    for (let step = 0; step < (i % 10 === 1 ? 1 : 2 + (i % 4)); step++)
      circles.add(gamerId, gameIds[(i + step * 5) % gameIds.length]!)
  })
  return {
    posts: createPosts(world, likes, posts),
    topics: topics.map(topic => ({ ...topic })),
    likes,
    follows,
    blocks,
    circles,
  }
}
