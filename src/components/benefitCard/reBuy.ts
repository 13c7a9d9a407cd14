import type { BenefitCard } from '@/api/benefitCard'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'

/** Opens a card where it is sold. */
export const reBuy = ({ gameId, cardId }: BenefitCard) =>
  router.navigateTo(link('/pagesShop/benefitCard', { gameId, cardId }))
