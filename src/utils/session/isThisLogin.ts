import { session } from './session'

const DIGEST = /^[\da-f]{64}$/

/** Whether a push that names a login, by its token or by the SHA-256 digest of that, means the login of this phone. */
export async function isThisLogin(name: string): Promise<boolean> {
  const token = session.userToken()
  if (!DIGEST.test(name)) return name === token
  // A page without HTTPS can't tell. If its login has ended, the next request says so.
  if (!globalThis.crypto?.subtle) return true
  const digest = await crypto.subtle.digest('SHA-256', new TextEncoder().encode(token))
  return name === Array.from(new Uint8Array(digest), byte => byte.toString(16).padStart(2, '0')).join('')
}
