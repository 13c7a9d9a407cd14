import type { CardBenefit, MemberCardSummary } from '../../src/api/member'
import { DAY } from '../clock'
import { formatDate } from '../dates'
import type { World } from '../world'

const benefit = (logo: string, title: string, content: string, networkUrl?: string): CardBenefit => ({
  logo: `static/img/rights/${logo}.png`,
  title,
  content,
  networkUrl,
})

/** What the partner club's card gives here and at the club. */
export const benefitsOf = (cardId: string) => ({
  qvpRights: [
    benefit('ticket', '专属优惠券', '金卡专享折扣', `/pagesMy/coupon?cardId=${cardId}`),
    benefit('crown-simple', '会员价', '技能服务更划算', '/pagesService/serve/serves'),
    benefit('shield-star', '尊贵标识', '主页点亮俱乐部卡'),
    benefit('headset', '优先客服', '问题优先处理'),
  ],
  dwRights: [
    benefit('game-controller', '门店畅玩', '每月赠送4小时'),
    benefit('trophy', '赛事直通', '俱乐部赛免海选'),
    benefit('gift', '生日礼包', '生日当月可领取'),
    benefit('coins', '双倍积分', '到店消费积分翻倍'),
  ],
})

export const CARD_DESCRIPTION = [
  '1. 权益卡仅限本人使用，不可转赠。',
  '2. 有效期内可同时享受Veltorix与Dorwane俱乐部的权益。',
  '3. 随卡发放的优惠券可在【我的-优惠券】中查看。',
  '4. 到期后权益自动失效，可前往Dorwane续费。',
].join('\n')

/** Every account that is linked to the club holds one card. */
export function clubCardsOf({ accounts, clock }: World, gamerId: string): MemberCardSummary[] {
  const { linkedAccounts, isClubCardExpired } = accounts.get(gamerId)!
  if (!linkedAccounts.club) return []
  const cardId = `card-${linkedAccounts.club}`
  const endsAt = clock.startedAt + (isClubCardExpired ? -10 : 90) * DAY
  const cardBenefitsNum = Object.values(benefitsOf(cardId)).flat().length
  return [
    { cardId, cardTypeName: '俱乐部金卡', isExpired: endsAt < clock.now(), endDt: formatDate(endsAt), cardBenefitsNum },
  ]
}
