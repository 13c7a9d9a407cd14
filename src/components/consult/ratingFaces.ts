/** The five levels of a butler's rating, worst first. */
export const RATING_FACES = ['很不满', '不满', '一般', '满意', '很满意'].map((caption, index) => ({
  score: 2 * (index + 1),
  caption,
  plain: `index/customer_icon${index + 1}.png`,
  chosen: `index/customer_icon${index + 1}_a.png`,
}))

/** A lower score is a negative rating. */
export const NEUTRAL_SCORE = 6
export const BEST_SCORE = 10

export const faceOf = (score: number) => RATING_FACES.find(face => face.score === score)
