/*
 * Fills the review stores with a made-up past for sellers and skill services, reckoned back from
 * the given time. `history` draws buyers, stars, texts and dates, and `seedReviews` adds what each
 * kind of review needs on top. Every seller and every service has a seeded random source of its
 * own, so changing the order of draws alters the later reviews of that one only.
 */
import { HOUR } from '../../../clock'
import { people } from '../../../world/people'
import { createRandom, picture, type Random } from '../../../world/random'
import type { Seller, SkillService } from '../records'
import { reviewTags, type Reviews } from '../reviews'
import { cast } from './cast'

const good = [
  '太好玩了,一个小时过得飞快,下次还来!',
  '很有耐心,我问了一堆傻问题都认真回答了。',
  '卡了一周的关终于过了,感动。',
  '准时上线,全程没有冷场。',
  '本来只想试一局,结果连玩了一晚上。不光技术好,还会照顾我的节奏,失误了也一直说没关系。最后还把今天讲过的要点整理好发给我,这个价格真的很值,已经推荐给室友了。',
  '声音好听,人也温柔。',
  '思路讲得很清楚,学到了。',
  '第三次找TA了,一如既往地稳。',
  '',
]
const middling = ['还行吧,就是话不太多。', '中间等了一会儿,别的都还好。', '']
const bad = ['约好的时间晚了二十分钟。', '和介绍里说的不太一样。']

/**
 * Fourteen fives, four fours, a three and a two, which average 4.55.
 */
const starOf = (random: Random) => random.one([5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 5, 4, 4, 4, 4, 3, 2])
const contentOf = (star: number, random: Random) => random.one(star >= 4 ? good : star === 3 ? middling : bad)
const imgsOf = (random: Random) => {
  // Albums start at multiples of 10 and use at most four numbers, so different albums share no
  // picture.
  const album = random.between(1, 60) * 10
  return Array.from({ length: random.one([0, 0, 0, 1, 2, 4]) }, (_, n) => picture('photo', album + n, 1200, 900))
}

/** Reviews of one seller by the other players, oldest first. The first account has written none. */
function history(sellerId: string, count: number, random: Random, now: number) {
  const buyers = people.slice(1).filter(({ gamerId }) => gamerId !== sellerId)
  return Array.from({ length: count }, (_, i) => {
    const star = starOf(random)
    // Each review has its own 30-hour slot: the last falls 2 to 30 hours before now, the one
    // before it 32 to 60. So dates rise with `i` and none lies in the future.
    const createdAt = now - ((count - i) * 30 - random.between(0, 28)) * HOUR
    return { buyerId: random.one(buyers).gamerId, sellerId, star, content: contentOf(star, random), createdAt }
  })
}

export function seedReviews(reviews: Reviews, sellers: Seller[], skillServices: SkillService[], now: number) {
  for (const { gamerId, isNewcomer } of sellers) {
    const random = createRandom(Number(gamerId) + 500)
    const isCrowd = !people.some(gamer => gamer.gamerId === gamerId)
    // Called once per store, so the main seller gets 46 C2C and 46 standard reviews, while drawn
    // counts may differ between the two.
    const count = () => {
      if (gamerId === cast.seller) return 46
      if (gamerId === cast.beginner) return 0
      // Long histories for the crowd would be most of a big world's start time.
      return isNewcomer || isCrowd ? random.between(0, 2) : random.between(6, 28)
    }
    for (const review of history(gamerId, count(), random, now))
      reviews.c2c.add({ ...review, tags: random.some(reviewTags(review.star), random.between(0, 3)) })
    for (const review of history(gamerId, count(), random, now))
      reviews.standard.add({ ...review, imgs: imgsOf(random) })
  }
  for (const [i, { skillsrvId, sellerId }] of skillServices.entries()) {
    const random = createRandom(Number(skillsrvId))
    // The star is split into three scores: a 4 gives 4 for experience, 3 or 4 for speed and 4 or 5
    // for attitude.
    for (const { star, ...review } of history(sellerId, i === 0 ? 24 : i % 7, random, now))
      reviews.skill.add({
        ...review,
        skillsrvId,
        serviceExperience: star,
        undertakingSpeed: Math.max(1, star - random.between(0, 1)),
        personnelAttitude: Math.min(5, star + random.between(0, 1)),
        imgs: imgsOf(random),
      })
  }
}
