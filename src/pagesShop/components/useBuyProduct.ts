import type { ShopProductDetail } from '@/api/product'
import { isMemberBound, offerBinding } from '@/components/member/binding'
import { useAction, type Next } from '@/composables/useAction'
import { isLoginGo } from '@/mixins/basics'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'

interface OrderItem {
  skuId: string
  quantity: number
}

function confirmOrder(item: OrderItem): Next {
  const products = JSON.stringify([item])
  return { go: () => router.navigateTo(link('/pagesOrder/shopOrderCreate', { products })) }
}

interface Options {
  /** Where the member account can be linked. */
  bindPage?: string
  /** Runs before any page is opened. */
  close?: () => void
}

/**
 * Opens the order confirmation for what `choose` returns, if the user is logged in and has linked the member account
 * that some goods need.
 */
export function useBuyProduct(detail: () => ShopProductDetail | undefined, { bindPage, close }: Options = {}) {
  const action = useAction()

  return function buy(choose: () => OrderItem | undefined) {
    if (!isLoginGo()) return close?.()
    const needsMember = detail()?.channel === 'MV'
    void action.run(
      async () => !needsMember || (await isMemberBound()),
      async isBound => {
        const item = isBound ? choose() : undefined
        const next = isBound ? item && confirmOrder(item) : await offerBinding(bindPage)
        if (next) close?.()
        return next
      },
      { reads: true },
    )
  }
}
