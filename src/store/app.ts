import { defineStore } from 'pinia'
import { setBadge } from '@shell/app'
import { storage } from '@shell/storage'
import { watch } from 'vue'
import type { GameInfo } from '@/api/game'
import type { IdentityType, RedNumInfo, UserInfo } from '@/api/gamer'
import type { StdsrvSessionPush } from '@/api/push'
import { backgroundState } from '@/utils/platform/backgroundState'
import { cache } from '@/utils/storage/cache'
import { http } from '@/utils/network/http'
import { imUtil } from '@/utils/chat/imUtil'
import { closeOrderBanner, onMessages } from './notifications'

const DEFAULT_GAME = 'default_game'
const SERVICE_TABS = 'tabbar-is-rurovozad-service'
const UNREAD_PAUSE = 1500

/** At most one explanation is open, wherever its mark was tapped. */
export interface IdentityTip {
  show: boolean
  data?: IdentityType
}

/** The chat is being reached for the unread counts; a logout makes the attempt void. */
let attempt = 0
let reaching = false
let ticker: ReturnType<typeof setInterval> | undefined
let unreadTimer: ReturnType<typeof setTimeout> | undefined

/** What many pages share: who is logged in, the chosen game, what is unread. */
export const useAppStore = defineStore('app', {
  state: () => ({
    userInfo: null as UserInfo | null,
    loginToken: null as string | null,
    /** Rises while live countdowns are on the screen. */
    timesCount: 0,
    timesStatus: false,
    defaultGame: storage.get<GameInfo>(DEFAULT_GAME) ?? null,
    redNumInfo: { visitorNumber: 0, newFansNumber: 0, replyCommentNumber: 0, thumbsUpMeNumber: 0 } as RedNumInfo,
    ImNum: 0,
    loginType: null as string | null,
    /** The app runs inside the partner club's own. */
    isDorwaneApp: false,
    redNumListenerStatus: false,
    hideTabbar: false,
    customerAssistantSessionId: { sessionId: null, lastSequence: null } as {
      sessionId: string | null
      lastSequence: number | null
    },
    /** The last push that belongs to the open chat or the accept-order page. */
    conversationPush: null as StdsrvSessionPush | null,
    identityTip: { show: false, data: { typeLogo: '', typeDesc: '' } } as IdentityTip,
    tabbarIsRuroVozadService: storage.get<number>(SERVICE_TABS) === 1,
  }),

  getters: {
    isLogin: state => !!state.loginToken,
    currentUser: state => state.userInfo,
    messageNum: ({ redNumInfo: red, ImNum }): number =>
      [red.visitorNumber, red.newFansNumber, red.replyCommentNumber, red.thumbsUpMeNumber, ImNum].reduce(
        (sum, count) => sum + (count || 0),
        0,
      ),
  },

  actions: {
    setUserInfo(user: UserInfo | null) {
      this.userInfo = user
    },
    setLoginToken(token: string | null) {
      if (token !== this.loginToken) cache.remove('visitedLibGames')
      this.loginToken = token
      if (!this.redNumListenerStatus) void this.openRedNumListener()
    },
    setImNum(count: number) {
      this.ImNum = count
    },
    setRedNum(counts: RedNumInfo) {
      this.redNumInfo = counts
    },
    setLoginType(type: string) {
      this.loginType = type
    },
    setIsDorwaneApp(inside: boolean) {
      this.isDorwaneApp = inside
    },
    setRedNumListenerStatus(started: boolean) {
      this.redNumListenerStatus = started
      if (started) return
      attempt++
      reaching = false
    },
    setHideTabbar(hidden: boolean) {
      this.hideTabbar = hidden
    },
    setCustomerAssistantSessionId(id: { sessionId: string | null; lastSequence: number | null }) {
      this.customerAssistantSessionId = id
    },
    setConversationPush(push: StdsrvSessionPush | null) {
      this.conversationPush = push
    },
    changeIdentityTip(tip: Partial<IdentityTip> | false) {
      this.identityTip = { show: false, ...tip }
    },
    setTabbarIsRuroVozadService(on: boolean) {
      storage.set(SERVICE_TABS, on ? 1 : 0)
      this.tabbarIsRuroVozadService = on
    },

    setDefaultGame(game: GameInfo | null | undefined) {
      if (!game) return
      if (this.isLogin)
        http
          .postForm('/gamer/chooseDefaultLikeGame', { defaultLikeGameId: game.gameId }, { showToast: false })
          .catch(() => {})
      this.defaultGame = game
      storage.set(DEFAULT_GAME, game)
    },

    async getRedNum() {
      const asked = attempt
      const { data } = await http.get<RedNumInfo>('/notify/getMyUnReadMsgNotify').catch(() => ({ data: undefined }))
      if (data && this.isLogin && asked === attempt) this.setRedNum(data)
    },

    // --- Live countdowns draw themselves anew with every tick.
    increment() {
      this.timesCount++
    },
    startTimer() {
      if (this.timesStatus) return
      this.timesStatus = true
      ticker = setInterval(() => this.increment(), 300)
    },
    endTimer() {
      if (!this.timesStatus) return
      this.timesStatus = false
      clearInterval(ticker)
    },

    // --- Unread counts and system messages, from the first login on.
    /** Started by the login; every show looks whether the chat is still there. */
    async openRedNumListener() {
      if (!this.loginToken || reaching || (this.redNumListenerStatus && imUtil.isImLogin())) return
      reaching = true
      this.redNumListenerStatus = true
      const own = ++attempt
      void this.getRedNum()
      try {
        await imUtil.login()
        if (own !== attempt) return
        void imUtil.getTotalUnreadMessageCount(count => {
          if (own === attempt) this.setImNum(count)
        })
        this.removeReceivedListener()
        this.removeMsgCountUpdateListener()
        imUtil.registerMsgCountUpdateListener(onUnreadCount)
        imUtil.onMessageReceived(onMessages)
        imUtil.deleteConversation('C2Csys_notify', false)
      } catch {
        // The next show tries again.
        if (own === attempt) this.redNumListenerStatus = false
      } finally {
        if (own === attempt) reaching = false
      }
    },
    removeReceivedListener() {
      imUtil.offMessageReceived(onMessages)
    },
    removeMsgCountUpdateListener() {
      clearTimeout(unreadTimer)
      imUtil.removeMsgCountUpdateListener(onUnreadCount)
    },
    closeStdsrvBarrage() {
      closeOrderBanner()
    },
  },
})

/** Of a burst of counts only the last one is shown. */
function onUnreadCount({ data }: { data: number }) {
  if (!(data >= 0)) return
  clearTimeout(unreadTimer)
  unreadTimer = setTimeout(() => useAppStore().setImNum(data), UNREAD_PAUSE)
}

/** While the app is behind another one, its icon tells what is unread. */
export const watchBadge = () =>
  watch(
    () => useAppStore().messageNum,
    total => {
      if (backgroundState.isBackground && total) setBadge(total)
    },
  )
