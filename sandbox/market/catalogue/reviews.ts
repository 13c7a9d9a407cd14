import type { C2cReview, SkillReview, StandardReview } from './records'

function createStore<Review extends { sellerId: string; orderId?: string; createdAt: number }>() {
  const bySeller = new Map<string, Review[]>()
  const byOrder = new Map<string, Review>()
  return {
    add(review: Review) {
      const reviews = bySeller.get(review.sellerId) ?? []
      const older = reviews.findIndex(({ createdAt }) => createdAt <= review.createdAt)
      reviews.splice(older < 0 ? reviews.length : older, 0, review)
      bySeller.set(review.sellerId, reviews)
      if (review.orderId) byOrder.set(review.orderId, review)
    },
    /** Newest first. */
    ofSeller: (sellerId: string): readonly Review[] => bySeller.get(sellerId) ?? [],
    ofOrder: (orderId: string) => byOrder.get(orderId),
  }
}

/** One store for each kind of order; scores, counts and tags are derived from them. */
export const createReviews = () => ({
  c2c: createStore<C2cReview>(),
  standard: createStore<StandardReview>(),
  skill: createStore<SkillReview>(),
})
export type Reviews = ReturnType<typeof createReviews>

const complaints = ['迟到了', '态度冷淡', '水平不符', '中途离开']
const praise = ['声音好听', '技术在线', '很有耐心', '幽默风趣', '准时靠谱', '讲解清楚', '带飞全场', '氛围轻松']

/** The tags that a C2C review with this many stars may carry. */
export const reviewTags = (star: number) =>
  star >= 4 ? praise : star === 3 ? ['中规中矩', '话有点少', '回复较慢'] : complaints
