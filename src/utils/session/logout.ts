import { http } from '@/utils/network/http'
import { isOffline } from '@/utils/network/readError'
import { session } from './session'

/** Ends the login on this phone, and on the server as soon as that can be reached. */
export function logout() {
  const ticket = session.userToken()
  const tell = () => http.post('/gamer/logout', undefined, { ticket, showToast: false })
  tell().catch((error: unknown) => {
    if (isOffline(error)) addEventListener('online', () => void tell().catch(() => {}), { once: true })
  })
  session.clearTicket()
}
