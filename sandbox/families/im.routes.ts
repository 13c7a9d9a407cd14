import type { ImApi } from '../../src/api/im'
import { serve } from '../routes'
import { APP_ID } from '../chat'

/** The app's way into the chat. */
export default serve<ImApi>(({ world: { chat }, sessions }) => ({
  'GET /im/genUserSig': ({ me: { gamerId }, token }) => ({
    sdkAppid: APP_ID,
    gamerId,
    userSig: chat.sign(gamerId, sessions.loginOf(token)),
  }),
}))
