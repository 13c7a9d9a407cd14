import type { PostMediaInfo, PostRedPacketSetting } from '../../../src/api/post'
import { DAY, MINUTE, SECOND } from '../../clock'
import type { World } from '..'
import { totalOf } from '../../market/shares'
import { createRandom, picture } from '../random'
import { ANSWER_TIME, BOUNTY, type Question } from './bounties'
import { combinedText } from './combine'
import type { Guide } from './guides'
import { createLinks, type Links } from './links'
import { mediaOf, type Media } from './pictures'
import { RED_PACKET, sharesOf, type RedPacket } from './redPackets'
import { announcements, earlyReviews, gameTexts, square } from './texts'

export interface Post {
  postId: string
  dataType: 'post' | 'wenda' | 'game_comment' | 'game_strategy'
  gamerId: string
  gameId?: string
  title: string
  content: string
  topicList: string[]
  createdAt: number
  postImgs: string[]
  mediaInfo?: PostMediaInfo
  phoneModel?: string
  /** A review that shows its author's skill service. */
  showSrv?: boolean
  isRecommend?: boolean
  isFeatured?: boolean
  isAcceptBounty?: boolean
  /** Comments on the post itself; replies don't count. */
  commentNum: number
  /** Seeded likes; those of actual gamers are in `likes`. */
  earlierLikes: number
  question?: Question
  redPacket?: RedPacket
  guide?: Guide
}

/** The topics written as "#name " in a text. */
const topicsIn = (text: string) => [...new Set(Array.from(text.matchAll(/#(\S+) /g), ([, name]) => name!))]

type Draft = Pick<Post, 'dataType' | 'gameId' | 'title' | 'content'> & {
  gamerId?: string
  answer?: string
  official?: boolean
}

const asPost = (text: string | readonly [string, string], more: Partial<Draft> = {}): Draft => ({
  dataType: 'post',
  title: typeof text === 'string' ? '' : text[0],
  content: typeof text === 'string' ? text : text[1],
  ...more,
})

const asReview = (gameId: string, content: string, gamerId?: string): Draft => ({
  dataType: 'game_comment',
  gameId,
  title: '',
  content,
  gamerId,
})

function combined(n: number): Draft {
  const { gameId, text } = combinedText(n)
  return asPost(text, { gameId })
}

/** Everything written by hand, newest first and well mixed. */
function written(): Draft[] {
  const ofGames = gameTexts.flatMap(({ gameId, posts, questions, reviews }) => [
    ...posts.map(text => asPost(text, { gameId })),
    ...questions.map(({ title, text = '', answer }): Draft => ({
      dataType: 'wenda',
      gameId,
      title,
      content: text,
      answer,
    })),
    ...reviews.map(content => asReview(gameId, content)),
  ])
  const mixed = createRandom(20).some(ofGames, ofGames.length)
  square.forEach((text, i) => mixed.splice(i * 7 + 4, 0, asPost(text)))
  announcements.forEach((text, i) => mixed.splice(i * 23 + 9, 0, asPost(text, { official: true })))
  return [...mixed, ...Object.entries(earlyReviews).map(([gamerId, text]) => asReview('1001', text, gamerId))]
}

const phones = ['星河 12 Pro', '松果 X3', '北斗 Note 9', '云雀 S20', '麦浪 Fold']

const packets: (PostRedPacketSetting & { fate?: 'everybody won' | 'empty' | 'expired' })[] = [
  { type: 'SQ', unitAmount: '', totalAmount: '88', quantity: '60', receiveType: 'DZ' },
  { type: 'PT', unitAmount: '2', totalAmount: '', quantity: '50', receiveType: 'PL' },
  { type: 'SQ', unitAmount: '', totalAmount: '66.6', quantity: '99', receiveType: 'DZ', fate: 'everybody won' },
  { type: 'PT', unitAmount: '1', totalAmount: '', quantity: '10', receiveType: 'DZ', fate: 'empty' },
  { type: 'SQ', unitAmount: '', totalAmount: '20', quantity: '8', receiveType: 'PL', fate: 'expired' },
]

/** Seeded red packets and bounties are paid by the platform, so their end changes no author's balance. */
function packetOf(n: number, sentAt: number, { clock, ledger, gamers }: World): RedPacket {
  const { fate, ...setting } = packets[n % packets.length]!
  const id = 70001 + n
  const shares = sharesOf(id, setting)
  const expiresAt = clock.now() + (fate === 'expired' ? -DAY : 3 * DAY)
  const everybody = [...gamers.keys()]
  const winners = { 'everybody won': everybody, empty: everybody.slice(-shares.length), expired: [] }
  const takers = (fate ? winners[fate] : []).map((gamerId, i) => ({
    gamerId,
    amount: shares.pop()!,
    at: sentAt + i * SECOND,
  }))
  const hold = ledger.sponsor(totalOf(shares), RED_PACKET)
  return { setting, redPacketId: String(id), expiresAt, shares, takers, hold }
}

/** The first announcement has drawn a crowd. */
export const BUSIEST_POST = '50010'

const handWritten = written()

/** The community's posts, newest first. A number makes it bigger or smaller than what was written by hand. */
export function createPosts(world: World, likes: Links, count = handWritten.length): Post[] {
  const now = world.clock.now()
  const people = [...world.gamers.values()]
  const random = createRandom(4)
  const official = people.find(gamer => gamer.isOfficial)
  const authors = people.filter(gamer => gamer !== official)
  let packetNumber = 0
  const reviewers = createLinks()

  /** A gamer reviews a game once, so a second review goes to the next author. */
  function reviewerOf(gameId: string, gamerId: string): string {
    const next = authors[(authors.findIndex(one => one.gamerId === gamerId) + 1) % authors.length]!
    if (reviewers.has(gameId, gamerId)) return reviewerOf(gameId, next.gamerId)
    reviewers.add(gameId, gamerId)
    return gamerId
  }

  return Array.from({ length: count }, (_, i): Post => {
    const further = i - handWritten.length
    const {
      dataType,
      gamerId,
      gameId,
      title,
      content,
      answer,
      official: isNews,
    } = further < 0 ? handWritten[i]! : combined(further)
    const isReview = dataType === 'game_comment'
    const { postImgs, mediaInfo }: Media = isNews
      ? { postImgs: [picture('scene', 300 + i, 1372, 688)] }
      : mediaOf(i, gameId, isReview ? 3 : 9)
    const author = (isNews && official) || random.one(authors)
    const postId = String(50001 + i)
    const age = (further < 0 ? 2 + i ** 1.9 : 2 + handWritten.length ** 1.9 + further * 7) * MINUTE
    const createdAt = now - age
    // Newer posts get fewer likes and comments.
    const fame = Math.min(1, age / DAY)
    for (let n = random.between(0, 4); n > 0; n--) likes.add(postId, random.one(people).gamerId)

    // No spreads here: they add half a second for ten thousand posts.
    return {
      postId,
      dataType,
      gamerId: isReview ? reviewerOf(gameId!, gamerId ?? author.gamerId) : author.gamerId,
      gameId,
      title,
      content,
      topicList: topicsIn(content),
      createdAt,
      postImgs,
      mediaInfo: isReview ? undefined : mediaInfo,
      phoneModel: isReview ? random.one(phones) : undefined,
      isRecommend: isNews || random.chance(0.12),
      isFeatured: random.chance(0.2),
      isAcceptBounty: random.chance(0.3),
      commentNum: Math.floor(random.next() ** 3 * 260 * fame) + (i % 7) + (answer ? 1 : 0),
      earlierLikes: Math.floor(random.next() ** 4 * 4200 * fame),
      question:
        dataType === 'wenda'
          ? {
              bounty: world.ledger.sponsor(random.one([0, 0, 5, 10, 20, 50, 100]) * 100, BOUNTY),
              deadline: createdAt + ANSWER_TIME,
              adopted: answer ? { gamerId: random.one(authors).gamerId, content: answer } : undefined,
            }
          : undefined,
      redPacket: dataType === 'post' && !isNews && i % 9 === 5 ? packetOf(packetNumber++, createdAt, world) : undefined,
    }
  })
}
