import { plugin } from '@shell/container'
import { device } from '@shell/device'

export interface NotificationPermission {
  /** The app may post notifications. Null when the phone doesn't say. */
  hasRight: boolean | null
  /** They also show on the lock screen and as banners. Null when the phone doesn't say, as always outside Android. */
  hasLock: boolean | null
}

const TIMEOUT = 1000

/** A plug-in that fails or times out counts as unknown. */
const answerOf = <T>(question: Promise<T> | undefined) =>
  Promise.race([question, new Promise<undefined>(resolve => setTimeout(resolve, TIMEOUT))]).catch(() => undefined)

async function readRight() {
  const permissions = plugin('permissions')
  // In a browser the app announces everything inside its own window, which needs no permission.
  if (!permissions) return true
  const state = (await answerOf(permissions.authorisations()))?.notificationAuthorized
  return state ? state === 'authorized' : null
}

async function readLock() {
  if (device.platform !== 'android') return null
  const answer = await answerOf(plugin('push')?.lockScreenPermission?.())
  return answer ? answer === 1 : null
}

/** Reads the phone's notification settings without prompting the user. */
export async function readNotificationPermission(): Promise<NotificationPermission> {
  const [hasRight, hasLock] = await Promise.all([readRight(), readLock()])
  return { hasRight, hasLock }
}
