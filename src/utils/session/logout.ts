import { http } from '@/utils/network/http'
import { session } from './session'

/** Ends the login on the server, if it can be reached, and on this phone. */
export function logout() {
  // Sent with the old token; the local logout doesn't wait for the response.
  http.post('/gamer/logout', undefined, { showToast: false }).catch(() => {})
  session.clearTicket()
}
