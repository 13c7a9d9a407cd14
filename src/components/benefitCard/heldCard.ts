import type { BenefitCardGiftItem, BenefitCardTier } from '@/api/benefitCard'
import { dateFormat } from '@/utils/format'

/** "2025-03-09 21:30:05" as its day. Whatever is no date stays as it is. */
export const formatDt = (value = '') => dateFormat(value, 'yyyy-MM-dd') || value

/** What the card's only gift bag holds. Nothing if it has several bags or tiers. */
export function getGiftBagItems(cardTiers: BenefitCardTier[] = []): BenefitCardGiftItem[] | undefined {
  const bags = cardTiers.length === 1 ? cardTiers[0]!.giftBags : undefined
  return bags?.length === 1 ? bags[0]!.giftbagItems : undefined
}
