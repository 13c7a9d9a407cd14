import { plugin } from '@shell/container'
import { device } from '@shell/device'
import { storage } from '@shell/storage'
import type { LoginResult } from '@/api/gamer'
import { http } from '@/utils/network/http'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { tellFailure } from '@/utils/network/tellFailure'
import { view } from '@/utils/ui/viewUtil'

const TRANSFER = '/pagesPassport/transferPage'
const NOT_INSTALLED = -4

type Kind = 'login' | 'auth'
const KIND = 'dorwane_auth_type'
const ASKED_AT = 'dorwane_auth_time'
const PATIENCE = 10 * 60_000

/** What the club's app was asked for last. */
export const clubKind = (): Kind => storage.get<Kind>(KIND) ?? 'login'

/** Whether this app is waiting for such a code. Any other comes by a link, which anybody can write. */
export const isAwaited = (kind: Kind) =>
  clubKind() === kind && Date.now() - (storage.get<number>(ASKED_AT) ?? 0) < PATIENCE

/** Hands in a one-time code of the club. Nothing is awaited after it. */
function redeem<Data>(path: string, code: string) {
  storage.remove(ASKED_AT)
  return http.post<Data>(path, { code }, { showToast: false })
}
export const clubLogin = (code: string) => redeem<LoginResult>('/dwLogin/dwLogin', code)
export const clubBinding = (code: string) => redeem('/gamerCenter/dwBindGamer', code)

/** Binds the partner club's account to the one that is logged in. */
async function codeBinding(code: string, callback?: () => void) {
  view.showLoading()
  try {
    await clubBinding(code)
    void view.showToast('绑定成功~')
    callback?.()
  } catch (error) {
    tellFailure(error)
  }
}

const explain = (code: string | number) =>
  void view.showToast(code === NOT_INSTALLED ? '未安装DorwaneAPP' : 'Dorwane授权失败')

function ask(kind: Kind, use: (code: string) => void) {
  const club = plugin('partnerClub')
  if (!club) return explain(NOT_INSTALLED)
  storage.set(KIND, kind)
  storage.set(ASKED_AT, Date.now())
  club[kind](({ code, data }) => {
    if (code === 'succ' && data) use(data.authCode)
    else explain(code)
  })
}

const transfer = (authCode: string, page = TRANSFER) => router.redirectTo(link(page, { authCode }))

/** The partner club's app: logging in with it, binding its account, opening its pages. */
export const dorwaneAuth = {
  /** The login page uses the code itself; for anybody else the transfer page does. */
  login(use: (code: string) => void = transfer) {
    ask('login', use)
  },
  /** With `redirect` the target page does the binding; on iOS it always happens here. */
  auth(target: string, callback?: () => void, redirect = false) {
    ask('auth', code => {
      if (redirect && device.platform !== 'ios') transfer(code, target)
      else void codeBinding(code, callback)
    })
  },
  /** A code that the club's app left behind. */
  getLastAuthCode() {
    plugin('partnerClub')?.getLastAuthCode(({ code, data }) => {
      if (code === 'succ' && data) transfer(data)
    })
  },
  openDwPage(url: string) {
    const club = plugin('partnerClub')
    if (club) club.openDwPage(url)
    else explain(NOT_INSTALLED)
  },
  isDorwane: async () => false,
  async silenceLogin(callback?: (done: boolean) => void) {
    if (!(await dorwaneAuth.isDorwane())) callback?.(false)
  },
  main() {},
}
