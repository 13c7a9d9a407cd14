import { topPage } from '@shell/pages'
import { storage } from '@shell/storage'
import { storeKeys } from '@/config/constants'
import { useAppStore } from '@/store'
import { loginRedirectUtil } from './loginRedirectUtil'
import { router } from '@/utils/navigation/routerUtil'
import { session } from './session'

const PAUSE = 200 // token and user are written one after the other

/** Another tab of this browser has logged in or out: this one follows, so that it never acts as somebody else. */
export function followOtherTabs() {
  let timer: ReturnType<typeof setTimeout> | undefined
  storage.onOtherTab([storeKeys.USER_TOKEN, storeKeys.USER_INFO], () => {
    clearTimeout(timer)
    timer = setTimeout(() => {
      const store = useAppStore()
      const token = session.userToken()
      const sameGamer = String(session.userInfo()?.gamerId ?? '') === String(store.userInfo?.gamerId ?? '')
      if (sameGamer && !!token === store.isLogin) {
        if (token) store.setLoginToken(token)
        return
      }
      session.leave()
      session.restore()
      // Who stands at the login here was on the way to somewhere.
      const isLoggingIn = !!token && topPage()?.route.startsWith('pagesPassport/')
      if (!isLoggingIn || !loginRedirectUtil.redirectUrl()) router.goHome()
    }, PAUSE)
  })
}
