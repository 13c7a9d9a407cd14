import { onShow } from '@shell/pages'
import { useResource } from '@/composables/useResource'
import { isLogin } from '@/mixins/basics'
import { money, type Amount } from '@/utils/money'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'

/** The coin balance of a sheet that sets an amount. */
export function useBalance() {
  const balance = useResource(() => http.get('/vcoin/getMyVcoinBalance'), { enabled: () => isLogin.value })
  onShow(balance.refresh) // back from a recharge

  /** When it can't, shows why and opens the recharge page. An unknown balance is requested again. */
  function canPay(amount: Amount): boolean {
    if (balance.data === undefined) {
      void view.showToast('正在获取余额，请稍后再试')
      void balance.refresh()
      return false
    }
    if (money(amount).lte(money(balance.data))) return true
    void view.showToast('余额不足，请充值')
    router.goWalletRecharge()
    return false
  }

  return { balance, canPay }
}
