import type { ChatService } from '@shell/chat/service'
import { plugin } from '@shell/container'
import { events } from '@shell/events'
import type { ApiError } from '@/api/common'
import { config } from '@/config'
import { http } from '@/utils/network/http'
import { session } from '@/utils/session/session'

const CHECKS = 11
const CHECK_PAUSE = 500

/** Who is in the chat, for the chat page and the message sender. The user id is the bare gamer id. */
export const chatAccount = { $SDKAppID: 0, $userID: '', $userSig: '' }

let chat: ChatService | undefined
let imLoginState: 'START' | 'PENDING' | 'END' = 'START'
/** The login that is under way, or the last one. */
let entering: Promise<void> | undefined
/** Rises with every logout: what began before must not go on as somebody else. */
let era = 0

const pause = (ms: number) => new Promise(done => setTimeout(done, ms))

export function isImLogin(): boolean {
  if (!chat) return false
  if (!chat.isReady) console.log('im not ready ，im未登录')
  return chat.isReady && !!chat.me?.userID
}

export const getLoginStatusDelay = () => pause(1000).then(isImLogin)

/** Another gamer has taken over the app since the chat was logged in. */
function isSomebodyElse() {
  const gamerId = session.userInfo()?.gamerId
  return !!gamerId && chat?.me?.userID !== config.IMPrefix + gamerId
}

/** Whether the chat can be used at once, in the name of the current gamer. */
export const isOwnLogin = () => isImLogin() && !isSomebodyElse()

/** The chat service, in the name of the current gamer. */
export async function loggedIn(): Promise<ChatService> {
  await login()
  return chat!
}

/** The same for a screen that the user is waiting for: it goes on the moment that a running login ends. */
export async function loggedInSoon(): Promise<ChatService> {
  if (imLoginState === 'PENDING') await entering
  return loggedIn()
}

/** At most one login runs; whoever comes meanwhile looks from time to time whether it is done. */
export async function login(): Promise<void> {
  if (isImLogin()) {
    if (!isSomebodyElse()) return
    logout()
  }
  if (imLoginState === 'PENDING') return waitForLogin()
  imLoginState = 'PENDING'
  const begun = era
  try {
    await (entering = enter(() => begun === era))
  } finally {
    if (begun === era) imLoginState = 'END'
  }
}

async function waitForLogin() {
  const begun = era
  for (let check = 1; check <= CHECKS && begun === era; check++) {
    if ((await getLoginStatusDelay()) && begun === era) return
    if (check < CHECKS) await pause(CHECK_PAUSE)
  }
  console.error('im登录失败')
  throw new Error('im登录失败')
}

async function enter(isWanted: () => boolean) {
  const { data } = await http.get('/im/genUserSig', {}, { showToast: false }).catch((error: ApiError) => {
    if (error.code !== 'invalidticket') console.error('im登陆失败', error.code)
    throw error
  })
  if (!data?.userSig) console.error('im登陆失败,未获取到SDKAppID')
  // The first screen does without the chat's code.
  const { createSocketChat } = await import('@shell/chat/socketChat')
  if (!data?.userSig || !isWanted()) throw new Error('im登陆失败')

  const { sdkAppid, gamerId, userSig } = data
  const userID = config.IMPrefix + gamerId
  chat ??= createSocketChat(config.chatUrl, event => events.emit(`im:${event.name}`, event))
  await chat.login({ SDKAppID: sdkAppid, userID, userSig })
  Object.assign(chatAccount, { $SDKAppID: sdkAppid, $userID: String(gamerId), $userSig: userSig })
  void registerPush(userID, isWanted)
}

/** Messages reach a phone that has closed the app. */
async function registerPush(userID: string, isWanted: () => boolean) {
  const push = plugin('push')
  try {
    const answer = await push?.setRegistrationId(userID)
    if (answer?.code === 'succ' && isWanted()) push?.register()
  } catch (error) {
    console.warn('push:', error)
  }
}

/** Ends the chat's login, also one that is still under way. */
export function logout() {
  const wasIn = isImLogin()
  era++
  if (imLoginState === 'PENDING') imLoginState = 'END'
  Object.assign(chatAccount, { $SDKAppID: 0, $userID: '', $userSig: '' })
  const left = chat?.logout()
  if (!wasIn) return
  left?.then(
    () => console.log('im退出登录成功'),
    (error: unknown) => console.error('im退出登录失败', error),
  )
  try {
    plugin('push')?.unregister()
  } catch (error) {
    console.warn('push:', error)
  }
}
