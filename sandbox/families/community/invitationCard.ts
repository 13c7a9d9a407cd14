import type { CustomMessageData } from '../../../src/api/chatCards'
import { formatDateTime } from '../../dates'
import { toCoins } from '../../market/money'
import type { World } from '../../world'
import type { Post } from '../../world/community/posts'

/** What a gamer who is asked to answer a question finds in the chat. */
export function invitationCard({ games }: World, { postId, gameId = '', title, content, question }: Post) {
  if (!question) throw new Error(`Post ${postId} is no question`)
  return {
    businessID: 'wenda_invited_replier',
    postId,
    title: '邀请你回答',
    gameName: games.get(gameId)?.name ?? '',
    content: title || content,
    rewardAmount: toCoins(question.bounty.amount),
    wendaDeadlineDtStr: `${formatDateTime(question.deadline).slice(5, 10)} 截止`,
  } satisfies CustomMessageData
}
