import { reactive, ref, shallowRef } from 'vue'
import { onHide, onPullDownRefresh, onShow, stopPullDownRefresh, usePage } from '@shell/pages'
import { useBusEvent } from '@/composables/useBusEvent'
import { useIsShown } from '@/composables/useIsShown'
import { useResource } from '@/composables/useResource'
import { tabUrls } from '@/config/constants'
import { isLogin, mixConfig } from '@/mixins/basics'
import { useAppStore } from '@/store'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { processError } from '@/utils/network/processError'

const silent = { showToast: false }

/** Data that the page can do without: a failed request leaves the last value. */
function useExtra<Data>(request: () => Promise<{ data?: Data }>, onError = (_error: unknown) => {}) {
  const data = shallowRef<Data>()
  const newest = latest(request)
  const load = () => newest().then(response => void (data.value = response.data), onError)
  return [data, load] as const
}

/** What the personal centre shows. Every show requests it again and changes the values in place. */
export function useMine() {
  const page = usePage()
  const isShown = useIsShown()

  const [memberCards, getMyMemberCards] = useExtra(() => http.get('/membercard/getMyMemberCards'), processError)
  const [memberData, hasMvMemberFun] = useExtra(() => http.get('/morvane/member/getMyMemberInfo', undefined, silent))
  const [orderCounts, getMyReminders] = useExtra(() =>
    http.get('/c2c/order/statisticsInProgressOrderCount', undefined, silent),
  )

  /** Until then a member would be shown as having no membership. */
  const isMemberKnown = ref(false)
  const endPull = () => stopPullDownRefresh(page)
  async function init() {
    await Promise.all([mixConfig.disableDw || getMyMemberCards(), mixConfig.disableMv || hasMvMemberFun()])
    isMemberKnown.value = true
    endPull()
  }
  const profile = useResource(() => http.get('/gamer/getGamerBaseInfoForMyInfoPage'), {
    enabled: () => isLogin.value && isShown.value,
    onLoaded: init,
    onError: endPull,
  })

  /** The games that have a shop. */
  const shops = useResource(() => http.get('/morvane/getMorvaneGames'), {
    enabled: () => isLogin.value && isShown.value,
  })
  useBusEvent('action:late', () => void profile.refresh())

  onShow(() => {
    if (mixConfig.disableTabbar) router.redirectTo(tabUrls.game)
    if (isLogin.value) void useAppStore().getRedNum()
    else router.goLoginPage(tabUrls.mine)
    void getMyReminders()
  })
  onHide(endPull)
  onPullDownRefresh(() => (isLogin.value ? void profile.refresh() : endPull()))

  return reactive({ profile, memberCards, memberData, isMemberKnown, shops, orderCounts })
}
