import type { BenefitCard } from '@/api/benefitCard'
import { router } from '@/utils/navigation/routerUtil'

/** Opens a card where it is sold. */
export const reBuy = ({ gameId, cardId }: BenefitCard) =>
  router.navigateToWithParams('/pagesShop/benefitCard', { gameId, cardId })
