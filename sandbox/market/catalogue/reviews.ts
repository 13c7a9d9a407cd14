import type { C2cReview, SkillReview, StandardReview } from './records'

function createStore<Review extends { sellerId: string; orderId?: string; createdAt: number }>() {
  type Stored = Review & { reviewId: number }
  const bySeller = new Map<string, Stored[]>()
  const byOrder = new Map<string, Stored>()
  let count = 0
  return {
    add(written: Review) {
      const review = { ...written, reviewId: ++count }
      const reviews = bySeller.get(review.sellerId) ?? []
      const older = reviews.findIndex(({ createdAt }) => createdAt <= review.createdAt)
      reviews.splice(older < 0 ? reviews.length : older, 0, review)
      bySeller.set(review.sellerId, reviews)
      if (review.orderId) byOrder.set(review.orderId, review)
    },
    /** Newest first. */
    ofSeller: (sellerId: string): readonly Stored[] => bySeller.get(sellerId) ?? [],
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

/** To one decimal; 0 of nothing. */
export const average = (values: number[]) =>
  values.length && Math.round((values.reduce((sum, value) => sum + value) * 10) / values.length) / 10

/** A seller's page counts C2C and standard orders together. */
const rated = ({ c2c, standard }: Reviews, sellerId: string) => [
  ...c2c.ofSeller(sellerId),
  ...standard.ofSeller(sellerId),
]

export const starsOf = (reviews: Reviews, sellerId: string) => rated(reviews, sellerId).map(({ star }) => star)

export function repeatCustomersOf(reviews: Reviews, sellerId: string) {
  const buyers = rated(reviews, sellerId).map(({ buyerId }) => buyerId)
  return new Set(buyers.filter((buyerId, i) => buyers.indexOf(buyerId) < i)).size
}

const complaints = ['迟到了', '态度冷淡', '水平不符', '中途离开']
const praise = ['声音好听', '技术在线', '很有耐心', '幽默风趣', '准时靠谱', '讲解清楚', '带飞全场', '氛围轻松']

/** The tags that a C2C review with this many stars may carry. */
export const reviewTags = (star: number) =>
  star >= 4 ? praise : star === 3 ? ['中规中矩', '话有点少', '回复较慢'] : complaints
