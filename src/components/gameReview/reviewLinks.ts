import type { Id } from '@/api/common'
import type { GameInfo } from '@/api/game'
import type { PostRecord } from '@/api/post'
import { shareDataOf } from '@/components/postItem/postTexts'
import type { ShareData } from '@/mixins/basics'
import { link } from '@/utils/navigation/link'
import { reportPageLink } from '@/utils/navigation/openReport'

type Game = Partial<Pick<GameInfo, 'gameId' | 'name'>>

const textOf = ({ summary, title }: PostRecord) => summary || title || ''

export const reviewLink = ({ postId }: PostRecord) => link('/pagesPost/postDetail', { type: 'game_comment', postId })

export const allReviewsLink = ({ gameId, name }: Game) => link('/pagesGame/evaluate/index', { gameId, gameName: name })

/** With a `postId` the editor opens that review, without one it writes a new one. */
export const editorLink = ({ gameId, name }: Game = {}, postId?: Id) =>
  link('/pagesGame/evaluate/release', { postId, gameId, gameName: name })

export const reportLink = (review: PostRecord) =>
  reportPageLink({ content: textOf(review), type: 'DT', gamerId: review.authorInfo?.gamerId, sourceId: review.postId })

export const reviewShareData = (review: PostRecord): ShareData => ({
  ...shareDataOf(review),
  summary: textOf(review),
  href: reviewLink(review),
})
