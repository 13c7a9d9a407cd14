/*
 * Offers the tags for a review, takes the review and reads it back. Stars and tags are checked
 * here, while `c2c.review` gets the order together with the caller's side, since nothing here
 * looks at the order's state or at who is asking.
 */
import type { C2cOrderCommentApi } from '../../../src/api/c2cOrder'
import { reviewTags } from '../../market/catalogue/reviews'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import { formText, orderIn } from './calls'

const STARS = ['1', '2', '3', '4', '5']
const MAX_TAGS = 3

/** The buyer's review of a finished order. */
export default serve<C2cOrderCommentApi>(({ world: { catalogue, c2c } }) => ({
  'GET /c2c/comment/tag/getCommentTagsBySkuId/:skuId': ({ input }) => {
    const gameId = mustExist(catalogue.sellerSku(input.must('skuId'))?.template.gameId, '该服务已下架')
    return Object.fromEntries(
      STARS.map(star => [`starTag${star}`, reviewTags(Number(star)).map(tagName => ({ tagName, gameId }))]),
    )
  },
  'POST /c2c/comment/submit': call => {
    const { input } = call
    const found = orderIn(c2c, call)
    const star = Number(input.oneOf('star', STARS, '请选择1至5星'))
    // Repeated tags are merged before the count, so four entries with one duplicate pass as three.
    const tags = [...new Set(input.list('tags'))]
    if (tags.length > MAX_TAGS) throw new Refusal('param.error', `最多选择${MAX_TAGS}个`)
    // Tags depend on the stars: one offered for 4 stars may be refused with 1.
    if (!tags.every(tag => reviewTags(star).includes(tag))) throw new Refusal('param.error', '请重新选择标签')
    c2c.review(...found, { star, tags, content: formText(input, 'content').trim() })
  },
  'GET /c2c/getCommentByOrderId/:orderId': call => {
    const [{ orderId }] = orderIn(c2c, call)
    const review = catalogue.reviews.c2c.ofOrder(orderId)
    return review && { star: review.star, content: review.content, tags: review.tags }
  },
}))
