/*
 * Creates the interactions area and fills it with a past. The seed first collects events with
 * their times, then replays them from oldest to newest under a shifted clock, and last marks both
 * counters as read for the two owners.
 */
import { HOUR } from '../clock'
import type { World } from '../world'
import { defineArea } from '../world/area'
import type { Post } from '../world/community'
import type { Comment } from '../world/community/comments'
import { people } from '../world/people'
import { createInteractions, type Interactions } from './interactions'

declare module '../world/area' {
  interface Areas {
    interactions: Interactions
  }
}

/** The first player has read likes and comments of every kind; the first seller has those of their own posts. */
function seed({ like, liked, commented }: Interactions, { clock, comments, community, notices }: World) {
  const idOf = (index: number) => people[index]!.gamerId
  const me = idOf(0)
  const owners = [me, idOf(1)]
  // Nothing happens until the replay, because events of different posts have to be interleaved by
  // time.
  const events: { time: number; happen: () => void }[] = []

  const postsOf = (owner: string) => community.posts.filter(({ gamerId }) => gamerId === owner).slice(0, 10)
  for (const post of owners.flatMap(postsOf)) {
    for (const comment of comments.of(post).slice(0, 3))
      events.push({ time: comment.createdAt, happen: () => commented(post, comment) })
    const fans = [...community.likes.of(post.postId)]
    // Spreads the likes evenly over the post's age. With 3 likes on a post 50 hours old the gap is
    // 10 hours, so they fall 10, 20 and 30 hours after it.
    const gap = (clock.now() - post.createdAt) / (fans.length + 2)
    for (const [i, gamerId] of fans.entries())
      events.push({ time: post.createdAt + Math.round(gap * (i + 1)), happen: () => liked(gamerId, post) })
  }

  function thread(post: Post) {
    const say = (gamerId: string, content: string, replyTo?: Comment) => {
      const comment = comments.add(post, { gamerId, content, replyTo })
      // The first player's own comments are stored, but nobody is told of them.
      if (gamerId !== me) commented(post, comment)
      return comment
    }
    const top = say(me, '照着打了一遍，第二阶段的站位真的很关键')
    like(idOf(6), post, top)
    // Removed only after its author's reply was announced, so the feed keeps an entry whose
    // comment is gone.
    comments.remove(post, say(idOf(7), '回错地方了', top))
    const question = say(idOf(1), '第二阶段你是站左边还是右边？我总是被扫到', top)
    say(idOf(1), '懂了，今晚一起再打一次', say(me, '左边柱子后面，等读条结束再出来', question))
  }
  const guide = community.guides.at(-1)
  if (guide) events.push({ time: clock.now() - 3 * HOUR, happen: () => thread(guide) })

  const [model] = community.posts
  if (model) {
    // A copy that is never put into `community.posts`, so only the feed entries refer to it.
    const deleted: Post = { ...model, postId: '49999', dataType: 'post', gamerId: me, commentNum: 0 }
    const happen = () => {
      like(idOf(4), deleted)
      commented(deleted, comments.add(deleted, { gamerId: idOf(4), content: '这张截图好看' }))
    }
    events.push({ time: clock.now() - 30 * HOUR, happen })
  }

  // A feed puts each new entry in front without looking at its time, so the oldest must come
  // first.
  for (const { time, happen } of events.sort((a, b) => a.time - b.time)) clock.past(clock.now() - time, happen)
  for (const owner of owners) {
    notices.read(owner, 'thumbsUpMeNumber')
    notices.read(owner, 'replyCommentNumber')
  }
}

export default defineArea('interactions', world => {
  const interactions = createInteractions(world)
  seed(interactions, world)
  return interactions
})
