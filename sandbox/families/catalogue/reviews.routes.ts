/*
 * Serves reviews of sellers in three separate kinds: standard, C2C and skill. The handlers take a
 * seller's reviews from the matching store, narrow them down, and then either page through them or
 * condense them into counts and averages. Three converters build the rows and look up the
 * reviewer, who must exist in gamers. Nothing is written, and counts are worked out anew on each
 * request.
 */
import type {
  C2cCommentTag,
  C2cGamerComment,
  CommentType,
  GamerProComment,
  ServiceCommentApi,
  SkillsrvComment,
} from '../../../src/api/serviceComment'
import { formatDateTime } from '../../dates'
import type { C2cReview, SkillReview, StandardReview } from '../../market/catalogue'
import { average } from '../../market/catalogue/reviews'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { matches } from '../../search'

const LATEST = 3

/**
 * 4 and 5 stars are HP, exactly 3 is ZP, and anything lower is CP.
 */
const commentTypeOf = ({ star }: StandardReview): CommentType => (star >= 4 ? 'HP' : star === 3 ? 'ZP' : 'CP')
/**
 * The three scores of one review as a list, so they can be averaged for one review or flattened
 * across several.
 */
const scoresOf = (review: SkillReview) => [review.serviceExperience, review.undertakingSpeed, review.personnelAttitude]

export default serve<ServiceCommentApi>(({ world }) => {
  const { gamers } = world
  const { reviews } = world.catalogue

  function standardComment({ buyerId, star, content, imgs, createdAt }: StandardReview): GamerProComment {
    const { avatar, nickName } = gamers.get(buyerId)!
    return {
      customezAvuzeAvatar: avatar,
      customezAvuzeNickName: nickName,
      star,
      content,
      imgs: imgs.length ? imgs : undefined,
      createDt: formatDateTime(createdAt),
    }
  }

  function c2cComment({ buyerId, star, tags, content }: C2cReview): C2cGamerComment {
    const { avatar, nickName } = gamers.get(buyerId)!
    return { gamerAvatar: avatar, gamerName: nickName, star, tags, content }
  }

  // averageStar is not stored but comes from the three scores: 5, 4 and 3 average to 4. An empty
  // list of pictures is sent as undefined.
  function skillComment(review: SkillReview): SkillsrvComment {
    const { buyerId, serviceExperience, undertakingSpeed, personnelAttitude, content, imgs } = review
    const { avatar, nickName } = gamers.get(buyerId)!
    return {
      gamerId: buyerId,
      gamerAvatar: avatar,
      gamerNickName: nickName,
      gamerExpLevelIco: world.levels.iconOf(buyerId),
      createDt: formatDateTime(review.createdAt),
      serviceExperience,
      undertakingSpeed,
      personnelAttitude,
      averageStar: average(scoresOf(review)),
      content,
      screenshotImgs: imgs.length ? imgs : undefined,
    }
  }

  /** The most used first. */
  function tagsOf(sellerId: string): C2cCommentTag[] {
    // Keeps repeats, as they are what gets counted. The Set then gives each tag one row, in the
    // order first met, and the stable sort keeps that order among tags with equal counts.
    const used = reviews.c2c.ofSeller(sellerId).flatMap(({ tags }) => tags)
    return [...new Set(used)]
      .map(tagName => ({ tagName, count: used.filter(tag => tag === tagName).length }))
      .sort((a, b) => b.count - a.count)
  }

  // The same service is filtered by seller and by id, so the average and the list below rest on
  // the same reviews.
  const skillReviews = (sellerId: string, skillsrvId: string) =>
    reviews.skill.ofSeller(sellerId).filter(review => review.skillsrvId === skillsrvId)

  return {
    'POST /stzAvuze/getSrvOrderComments': {
      public: ({ input }) => {
        // An empty type stands for no filter. The type is not stored on a review but derived from
        // its stars.
        const type = input.oneOf('commentType', ['', 'HP', 'ZP', 'CP'])
        const found = reviews.standard
          .ofSeller(input.must('qvpGamerId'))
          .filter(one => matches(type, commentTypeOf(one)))
        return paged(input, found, 'reviewId', standardComment)
      },
    },
    'GET /stzAvuze/statisticsCommentStar/:gamerId': {
      public: ({ input }) => {
        // Classifies once and counts three times, so the three numbers add up to the seller's
        // standard reviews.
        const types = reviews.standard.ofSeller(input.text('gamerId')).map(commentTypeOf)
        const count = (wanted: CommentType) => types.filter(type => type === wanted).length
        return { hp: count('HP'), zp: count('ZP'), cp: count('CP') }
      },
    },

    'GET /c2c/gamer/:gamerId/lastComment': {
      // Takes the first three in the order in which ofSeller returns them; a seller with fewer
      // gets a shorter list.
      public: ({ input }) => reviews.c2c.ofSeller(input.text('gamerId')).slice(0, LATEST).map(c2cComment),
    },
    'POST /c2c/gamer/comments': {
      public: ({ input }) => {
        const tag = input.text('tagName')
        // Without a tag the filter keeps everything. A tag must match one of the review's tags in
        // full.
        const found = reviews.c2c.ofSeller(input.must('qvpGamerId')).filter(({ tags }) => !tag || tags.includes(tag))
        return paged(input, found, 'reviewId', c2cComment)
      },
    },
    'GET /c2c/comment/tag/top3Tags/:gamerId': { public: ({ input }) => tagsOf(input.text('gamerId')).slice(0, 3) },
    'GET /c2c/comment/tag/allTags/:gamerId': { public: ({ input }) => tagsOf(input.text('gamerId')) },

    'POST /skillsrvComment/getGamerSkillsrvCommentAvgStar': {
      public: ({ input }) => {
        // averageStar pools the scores of all found reviews: 5, 5, 2 and 3, 3, 3 make 21 / 6 =
        // 3.5. The other averages take one score per review. skillsrvComment is the first review
        // found, or undefined if there is none.
        const found = skillReviews(input.must('gamerId'), input.must('skillsrvId'))
        return {
          skillsrvCommentCount: found.length,
          averageStar: average(found.flatMap(scoresOf)),
          averageUndertakingSpeed: average(found.map(review => review.undertakingSpeed)),
          averageServiceExperience: average(found.map(review => review.serviceExperience)),
          averagePersonnelAttitude: average(found.map(review => review.personnelAttitude)),
          skillsrvComment: found[0] && skillComment(found[0]),
        }
      },
    },
    'POST /skillsrvComment/getGamerSkillsrvComments': {
      public: ({ input }) => {
        // The seller's id arrives under a different name here than in the average above, though it
        // selects the same reviews.
        const found = skillReviews(input.must('skillsrvServiceGamerId'), input.must('skillsrvId'))
        return paged(input, found, 'reviewId', skillComment)
      },
    },
  }
})
