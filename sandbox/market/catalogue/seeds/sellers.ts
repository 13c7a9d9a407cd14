/*
 * Turns gamers with an identity into sellers, with their SKUs, products and switches. The profile
 * is written onto the gamer objects passed in, so the world's own gamers change as well. One
 * random source per seller, seeded by the gamer id, goes through `profileOf` first and then
 * through `skusOf` for each game, so an extra draw early on changes what follows for that seller.
 * The exceptions for the cast come last and overwrite the defaults.
 */
import type { Gamer } from '../../../world/people'
import { createRandom, picture, type Random } from '../../../world/random'
import { tagGroups } from '../../../world/tags'
import type { Product, Seller, SellerSku, Template } from '../records'
import { outdatedTip } from '../settings'
import { skuIdOf } from '../skus'
import { cast } from './cast'
import { marketGames } from './products'

const signatures = [
  '主玩辅助,心态超稳。逆风不红温,顺风不浪,输了陪你复盘,赢了一起截图。晚上八点以后基本都在,提前说一声可以留时间。新手也完全不用紧张,我最会带第一次玩的朋友了。',
  '话多、梗多、不冷场,来了就是朋友。',
  '三个赛季榜上有名,想上分或者想学东西都可以找我。',
  '声音软,操作硬。可以安静陪你刷图,也可以聊一整晚。',
  '前青训队员,擅长讲思路。打完一局,你会知道自己输在哪里、赢在哪里,下一局该先改哪一件事。不催单,不敷衍,时间没用完可以留到下次。',
  '佛系玩家,喜欢看风景和收集,慢慢来就好。',
  '全图鉴、全成就,问不倒的活攻略。',
  '下班后的快乐搭子,周末全天在线。',
]
const titles = ['签约陪练', '人气陪练', '金牌教练', '年度最受欢迎陪练']

function profileOf({ gamerId, sex }: Gamer, gameIds: string[], random: Random): Partial<Gamer> {
  const seed = Number(gamerId) - 20_001
  const screenshots = (count: number, width: number, height: number) =>
    Array.from({ length: count }, (_, n) => {
      // Goes through the seller's games from the last one backwards, so with two games the
      // pictures alternate and the second game comes first.
      const game = Number(gameIds.at(-1 - (n % gameIds.length))) - 1001
      // The remainder by 12 carries the game, and each seller has a block of four numbers, enough
      // for the at most four screenshots. Seed 1, n 1 and game 0 give 0 + (1 * 4 + 1) * 12 = 60.
      return picture('scene', game + (seed * 4 + n) * 12, width, height)
    })
  // Drawn once, because the file name and the field must state the same duration.
  const voiceDuration = random.between(4, 9)
  return {
    signature: signatures[(seed % 11) % signatures.length],
    tagIds: tagGroups.map(({ gamerTags }) => random.one(gamerTags).gamerTagId),
    coverImg: picture('cover', seed, 690, 690),
    backgroundImgs: screenshots(random.between(1, 3), 1125, 1125),
    skillImgs: screenshots(random.between(2, 4), 1362, 720),
    voiceFile: `gen/voice/${seed}_${sex}_${voiceDuration}.wav`,
    voiceDuration,
  }
}

function skusOf(sellerId: string, templates: Template[], random: Random): SellerSku[] {
  const isShowcase = sellerId === cast.seller
  // Called once per game, so `i` restarts for each: the first two SKUs of every game take the
  // recommended slots 1 and 2, and the showcase seller has a first-order discount on the first
  // template of each game.
  return (isShowcase ? templates : random.some(templates, random.between(2, 4))).map((template, i) => {
    const isUseFirstOrderDiscount = isShowcase ? i === 0 : random.chance(0.3)
    return {
      skuId: skuIdOf(sellerId, template),
      skuVersion: 1,
      sellerId,
      template,
      isEnable: true,
      customDiscountRate: isShowcase ? 100 : random.one([80, 80, 90, 100]),
      isUseFirstOrderDiscount,
      firstOrderDiscountRate: isUseFirstOrderDiscount ? (isShowcase ? 85 : random.one([50, 60, 70])) : undefined,
      sort: i < 2 ? i + 1 : undefined,
      changes: {},
    }
  })
}

function outdate({ skus: [sku], tips }: Seller) {
  // The rate, the mark in `changes` and the tip below belong together, as if staff had changed the
  // template after the seller saved the SKU. The seller must already have at least one SKU.
  Object.assign(sku!, { customDiscountRate: 50, changes: { customDiscountRateIsUpdate: true } })
  tips.push(outdatedTip(sku!.template))
}

/**
 * Each entry gets the finished seller and changes it in place. `Object.assign` does not check
 * field names against `Seller`, so a misspelt one would go unnoticed.
 */
const exceptions: Record<string, (seller: Seller) => void> = {
  [cast.needsResign]: seller =>
    Object.assign(seller, { contract: 'NEED_RESIGN', isC2cOpen: false, isDispatchOpen: false }),
  // The P2PS product of this seller stays in the catalogue, but `sellersOfProduct` finds nobody
  // for it while the dispatch switch is off.
  [cast.offline]: seller => Object.assign(seller, { isC2cOpen: false, isDispatchOpen: false }),
  // `scopeProductIds` is kept, so there are still products to choose from.
  [cast.beginner]: seller =>
    Object.assign(seller, { isC2cOpen: false, isDispatchOpen: false, skus: [], productIds: [], hasReadIntro: false }),
  // Rules out coupons in `c2cDiscounts`; a first-order discount can still apply.
  [cast.withoutCoupons]: seller => (seller.isJoinedDiscountActivity = false),
  [cast.outdated]: outdate,
}

/** Makes a seller of every gamer with an identity, and fills in their profiles. */
export function seedSellers(gamers: Gamer[], templates: Template[], products: Product[]): Seller[] {
  // `i` counts only gamers with an identity and decides games, title and newcomer status.
  // Inserting such a gamer earlier therefore shifts these for everyone after, though their random
  // seeds stay the same.
  return gamers
    .filter(({ identity }) => identity)
    .map((gamer, i) => {
      const { gamerId } = gamer
      const random = createRandom(Number(gamerId))
      // Most play the first game; the second game goes round, so that each has its sellers.
      const gameIds = [...(i % 4 === 3 ? [] : ['1001']), marketGames[1 + (i % (marketGames.length - 1))]!.gameId]
      if (gamerId !== cast.beginner) Object.assign(gamer, profileOf(gamer, gameIds, random))
      const servesAll = gamerId === cast.seller || gamerId === cast.exclusive
      // A product with its own seller goes to that seller alone, whatever their games; even those
      // who serve all do not get it. The others go by game.
      const scope = products
        .filter(({ sellerId, gameId }) => (sellerId ? sellerId === gamerId : servesAll || gameIds.includes(gameId)))
        .map(({ productId }) => productId)
      // `productIds` starts as a copy of the scope, so that a later choice leaves the scope itself
      // alone. Stars take one of the last two titles, others one of the first two.
      const seller: Seller = {
        gamerId,
        contract: 'SIGNED',
        signTitle: titles[gamer.identity === 'STAR' ? 2 + (i % 2) : i % 2]!,
        isNewcomer: i % 4 === 2 || gamerId === cast.beginner,
        isC2cOpen: true,
        isJoinedDiscountActivity: true,
        skus: gameIds.flatMap(id =>
          skusOf(
            gamerId,
            templates.filter(({ gameId }) => gameId === id),
            random,
          ),
        ),
        tips: [],
        isDispatchOpen: true,
        scopeProductIds: scope,
        productIds: [...scope],
        hasReadIntro: true,
      }
      exceptions[gamerId]?.(seller)
      return seller
    })
}
