import type { Gamer } from '../..'
import { createRandom, picture } from '../../random'
import type { Post } from '../posts'
import { gameTexts } from '../texts'
import type { Comment } from '.'
import { aboutDeed, commentTexts, replyTexts } from './texts'

const REPLY_COUNTS = [0, 0, 0, 0, 0, 1, 1, 2, 4]
const LONG_THREAD = 25

/** The comments that a post had at `now`, as many as it counts, newest first. The same at every start. */
export function seedComments(people: Gamer[], post: Post, now: number): Comment[] {
  const { postId, dataType, commentNum, question } = post
  const random = createRandom(Number(postId))
  const readers = people.filter(({ gamerId, isOfficial }) => gamerId !== post.gamerId && !isOfficial)
  const deeds = question ? [] : (gameTexts.find(({ gameId }) => gameId === post.gameId)?.deeds ?? [])
  const pool = [...commentTexts[dataType], ...deeds.map(deed => random.one(aboutDeed(deed)))]
  const texts = random.some(pool, pool.length)
  const names = random.some(readers, readers.length)
  let count = 0

  const write = (gamerId: string, content: string, createdAt: number): Comment => ({
    commentId: `${postId}${String(++count).padStart(5, '0')}`,
    postId,
    gamerId,
    content,
    createdAt,
    earlierLikes: Math.floor(random.next() ** 5 * Math.min(60, commentNum * 2)),
    replies: [],
  })

  function addReplies(top: Comment, length: number) {
    const first = random.between(0, replyTexts.length)
    for (let i = 0; i < length; i++) {
      const { gamerId } = i === 0 && random.chance(0.4) ? post : random.one(readers)
      const createdAt = top.createdAt + ((now - top.createdAt) * (i + 1)) / (length + 1)
      const reply = write(gamerId, replyTexts[(first + i) % replyTexts.length]!, createdAt)
      const earlier = top.replies.at(-1)
      const replyTo = earlier && earlier.gamerId !== gamerId && random.chance(0.4) ? earlier : top
      top.replies.push(Object.assign(reply, { top, replyTo }))
    }
  }

  const comments = Array.from({ length: commentNum }, (_, i) => {
    const createdAt = now - (now - post.createdAt) * Math.sqrt((i + 1) / (commentNum + 1))
    const comment = write(names[i % names.length]!.gamerId, texts[i % texts.length]!, createdAt)
    if (question && i % 5 === 2)
      comment.image = i % 2 ? picture('photo', count, 1080, 1920) : picture('photo', count, 1920, 1080)
    addReplies(comment, i === 1 && commentNum > LONG_THREAD ? LONG_THREAD : random.one(REPLY_COUNTS))
    return comment
  })

  const oldest = comments.at(-1)
  if (question?.adopted && oldest) {
    Object.assign(oldest, { ...question.adopted, image: undefined, isAdopted: true })
  }
  return comments
}
