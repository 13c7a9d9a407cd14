import { defineStore } from 'pinia'
import { setBadge } from '@shell/app'
import { storage } from '@shell/storage'
import { watch } from 'vue'
import type { GameInfo } from '@/api/game'
import type { IdentityType, RedNumInfo, UserInfo } from '@/api/gamer'
import type { StdsrvSessionPush } from '@/api/push'
import { storeKeys } from '@/config/constants'
import { backgroundState } from '@/utils/platform/backgroundState'
import { cache } from '@/utils/storage/cache'
import { http, type CallOptions } from '@/utils/network/http'
import { bus } from '@/utils/bus'

const DEFAULT_GAME = 'default_game'
/** Stored choices of whoever is logged in; the next user starts without them. */
const OF_ACCOUNT = [DEFAULT_GAME, storeKeys.FILTER_GAME, storeKeys.BIND_REDIRECT, storeKeys.RECHARGE_REDIRECT]
const SERVICE_TABS = 'tabbar-is-rurovozad-service'

/** At most one explanation is open, wherever its mark was tapped. */
export interface IdentityTip {
  show: boolean
  data?: IdentityType
}

let ticker: ReturnType<typeof setInterval> | undefined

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

/** Global state: the logged-in user, the selected game, unread counts. */
export const useAppStore = defineStore('app', {
  state: () => ({
    userInfo: null as UserInfo | null,
    loginToken: null as string | null,
    /** Increments while live countdowns are on the screen. */
    timesCount: 0,
    timesStatus: false,
    defaultGame: storage.get<GameInfo>(DEFAULT_GAME) ?? null,
    redNumInfo: { visitorNumber: 0, newFansNumber: 0, replyCommentNumber: 0, thumbsUpMeNumber: 0 } as RedNumInfo,
    ImNum: 0,
    loginType: null as string | null,
    /** The app is embedded in the partner club's app. */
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

    async getRedNum(options?: CallOptions): Promise<void> {
      const before = this.redNumInfo
      const { data } = await http
        .get('/notify/getMyUnReadMsgNotify', undefined, options)
        .catch(() => ({ data: undefined }))
      if (!data) return
      // Counts that were pushed meanwhile may be newer than this response.
      if (this.redNumInfo === before) this.setRedNum(data)
      else await this.getRedNum(options)
    },

    // --- Reserved names: a tick that re-renders live countdowns. No page starts it; every navigation stops it.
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
  },
})

// The store mirrors the session.
bus.on('session:token', token => useAppStore().setLoginToken(token))
bus.on('session:user', user => useAppStore().setUserInfo(user))
bus.on('session:loginType', type => useAppStore().setLoginType(type))
bus.on('session:end', () => {
  for (const key of OF_ACCOUNT) storage.remove(key)
  cache.clear()
  useAppStore().$patch(state => {
    state.defaultGame = null
    state.ImNum = 0
    state.redNumInfo = noCounts()
    state.conversationPush = null
    state.customerAssistantSessionId = { sessionId: null, lastSequence: null }
  })
})

/** While the app is in the background, its icon shows the unread count. */
export const watchBadge = () =>
  watch(
    () => useAppStore().messageNum,
    total => {
      if (backgroundState.isBackground && total) setBadge(total)
    },
  )
