import { Refusal } from '../../reply'
import type { World } from '..'
import { EMPTY_GAME } from '../games'
import { createGuides } from './guides'
import { createLinks, type Links } from './links'
import { BUSIEST_POST, createPosts, type Post } from './posts'
import { topics, type Topic } from './topics'

export type { Post, Topic }

export interface Community {
  /** Newest first. */
  posts: Post[]
  /** Articles by editors, which appear in no feed. */
  guides: Post[]
  topics: Topic[]
  /** Post id -> gamers who like it. */
  likes: Links
  /** Post id -> gamers who tipped it, the latest last. */
  tips: Links
  /** Gamer id -> gamers. */
  follows: Links
  /** Gamer id -> blocked gamers. */
  blocks: Links
  /** Gamer id -> games whose circle was joined. */
  circles: Links
}

export function createCommunity(world: World, count?: number): Community {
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

  const posts = createPosts(world, likes, count)
  const tips = createLinks()
  posts.forEach((post, i) => {
    if (post.postId === BUSIEST_POST) post.commentNum = 2000
    // Talk about the unreleased game is filed under no game, and is no review.
    if (post.gameId === EMPTY_GAME) {
      post.gameId = undefined
      if (post.dataType === 'game_comment') post.dataType = 'post'
    }
    if (!post.isAcceptBounty) return
    for (const { gamerId } of people.slice(1 + (i % 20)).slice(0, (i % 5) ** 2))
      if (gamerId !== post.gamerId) tips.add(post.postId, gamerId)
  })

  return {
    posts,
    guides: createGuides(world),
    tips,
    topics: topics.map(topic => ({ ...topic })),
    likes,
    follows,
    blocks,
    circles,
  }
}

/** A post or a guide. */
export function mustPost({ community: { posts, guides } }: World, postId: string): Post {
  const isIt = (post: Post) => post.postId === postId
  const post = posts.find(isIt) ?? guides.find(isIt)
  if (!post) throw new Refusal('post.getPost.postNotFound', '动态不存在或已被删除')
  return post
}
