import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'

export const openProduct = ({ productId }: { productId: string }) =>
  router.navigateTo(link('/pagesShop/detail', { productId }))
