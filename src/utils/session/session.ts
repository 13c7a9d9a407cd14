import { storage } from '@shell/storage'
import type { UserInfo } from '@/api/gamer'
import { storeKeys } from '@/config/constants'
import { bus } from '@/utils/bus'

export type LoginType = 'phone' | 'wx' | 'apple' | 'dw'

declare module '@/utils/bus' {
  interface BusEvents {
    /** A gamer has logged in, or their stored login was restored. */
    'session:start': () => void
    /** That gamer has logged out, or another has taken over: drop what was theirs. */
    'session:end': () => void
    'session:token': (token: string | null) => void
    'session:user': (user: UserInfo | null) => void
    'session:loginType': (type: LoginType) => void
  }
}

let generation = 0
/** This window's user. Storage is no source for it, because other tabs write to it too. */
let gamerId: string | undefined

function announceUser(user: UserInfo) {
  const previous = gamerId
  gamerId = String(user.gamerId)
  if (previous !== undefined && previous !== gamerId) bus.emit('session:end')
  bus.emit('session:user', user)
  if (previous !== gamerId) bus.emit('session:start')
}

const storedToken = () => storage.get<string>(storeKeys.USER_TOKEN) ?? ''
/**
 * Another tab has logged somebody in or out, and this window follows a moment later. Until then the stored login is not its
 * user's: neither does it speak for them, nor may an answer of theirs change it.
 */
const isOvertaken = () => String(session.userInfo()?.gamerId) !== String(gamerId)

/** The stored login. It only emits its changes; the store and the chat subscribe. */
export const session = {
  /** Changes with each login and logout, in any tab. `http` compares it for every answer, `useAction` for what else takes time. */
  get generation() {
    return isOvertaken() ? 'overtaken' : generation
  },

  userToken(token?: string): string {
    if (token === undefined) return isOvertaken() ? '' : storedToken()
    generation++
    session.renewToken(token)
    return token
  },
  /** A fresh token for the same login. */
  renewToken(token: string) {
    storage.set(storeKeys.USER_TOKEN, token)
    bus.emit('session:token', token)
  },
  userInfo(user?: UserInfo): UserInfo | null {
    if (user === undefined) return storage.get<UserInfo>(storeKeys.USER_INFO) ?? null
    storage.set(storeKeys.USER_INFO, user)
    announceUser(user)
    return user
  },
  /** Keeps the stored user in step with a change that the server has accepted. */
  updateUser(changes: Partial<UserInfo>) {
    const user = session.userInfo()
    if (user) session.userInfo({ ...user, ...changes })
  },
  isLogin: () => session.userToken() !== '',
  loginType(type?: LoginType): LoginType | null {
    if (type) {
      storage.set(storeKeys.LOGIN_TYPE, type)
      bus.emit('session:loginType', type)
      return type
    }
    const stored = storage.get<LoginType>(storeKeys.LOGIN_TYPE) ?? null
    bus.emit('session:loginType', stored ?? 'phone')
    return stored
  },
  /** Announces a stored login, at start-up. */
  restore() {
    const user = session.userInfo()
    const token = storedToken()
    if (!token || !user) return
    announceUser(user) // first, because the token is only theirs
    bus.emit('session:token', token)
  },
  /** Ends the login in this window. */
  leave() {
    generation++
    gamerId = undefined
    bus.emit('session:end')
    bus.emit('session:token', null)
    bus.emit('session:user', null)
  },
  /** Ends the login on this phone, but not one that another tab has begun since. */
  clearTicket() {
    if (!isOvertaken()) {
      storage.remove(storeKeys.USER_TOKEN)
      storage.remove(storeKeys.USER_INFO)
    }
    session.leave()
  },
}
