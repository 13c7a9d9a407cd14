import { storage } from '@shell/storage'
import type { UserInfo } from '@/api/gamer'
import { storeKeys } from '@/config/constants'
import { useAppStore } from '@/store/app'
import { imUtil } from '@/utils/chat/imUtil'

export type LoginType = 'phone' | 'wx' | 'apple' | 'dw'

/** All counters at nothing, as after a logout. */
const noCounts = () => ({
  noticeNum: 0,
  notifyNum: 0,
  visitorNumber: 0,
  orderNumber: 0,
  newFansNumber: 0,
  replyCommentNumber: 0,
  thumbsUpMeNumber: 0,
  interactiveMsgNum: 0,
  serviceNotifyRedPoint: {
    skillsrvRedPoint: false,
    questRedPoint: false,
    groupRedPoint: false,
    clubRedPoint: false,
    allRedPoint: false,
  },
})

let generation = 0

/** The login: on the phone, and its mirror in the store. */
export const session = {
  /** Counts logins and logouts, so that a late answer can tell whether it belongs to this session. */
  get generation() {
    return generation
  },

  userToken(token?: string): string {
    if (token === undefined) return storage.get<string>(storeKeys.USER_TOKEN) ?? ''
    generation++
    session.renewToken(token)
    return token
  },
  /** A fresh token for the same login. */
  renewToken(token: string) {
    storage.set(storeKeys.USER_TOKEN, token)
    useAppStore().setLoginToken(token)
  },
  userInfo(user?: UserInfo): UserInfo | null {
    if (user === undefined) return storage.get<UserInfo>(storeKeys.USER_INFO) ?? null
    const store = useAppStore()
    const before = store.userInfo?.gamerId
    storage.set(storeKeys.USER_INFO, user)
    store.setUserInfo(user)
    // Somebody else took over without a logout in between: the chat and the counts are still the other one's.
    if (before !== undefined && String(before) !== String(user.gamerId)) {
      session.forgetCounts()
      void store.openRedNumListener()
    }
    return user
  },
  isLogin: () => session.userToken() !== '',
  loginType(type?: LoginType): LoginType | null {
    const store = useAppStore()
    if (type) {
      storage.set(storeKeys.LOGIN_TYPE, type)
      store.setLoginType(type)
      return type
    }
    const stored = storage.get<LoginType>(storeKeys.LOGIN_TYPE) ?? null
    store.setLoginType(stored ?? 'phone')
    return stored
  },
  /** Puts a stored login back into the store, at start-up. */
  restore() {
    const user = session.userInfo()
    const token = session.userToken()
    if (!token || !user) return
    useAppStore().setUserInfo(user)
    useAppStore().setLoginToken(token)
  },
  /** Ends the login in this window. */
  leave() {
    generation++
    session.forgetCounts()
    useAppStore().setLoginToken(null)
    useAppStore().setUserInfo(null)
  },
  /** What the chat and the server have told the gamer who leaves. */
  forgetCounts() {
    const store = useAppStore()
    store.removeReceivedListener()
    store.removeMsgCountUpdateListener()
    imUtil.logout()
    store.setRedNumListenerStatus(false)
    store.setImNum(0)
    store.setRedNum(noCounts())
    store.setConversationPush(null)
    store.closeStdsrvBarrage()
  },
  /** Ends the login on this phone. */
  clearTicket() {
    storage.remove(storeKeys.USER_TOKEN)
    storage.remove(storeKeys.USER_INFO)
    session.leave()
  },
}
