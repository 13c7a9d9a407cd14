/*
 * Gives a logged-in gamer the chat's app id, their own id and a signature made for that id.
 */
import type { Family } from '../app'
import { mustLogin, ok } from '../reply'
import { APP_ID } from '../chat'

/** The app's way into the chat. */
export const im: Family = (api, { chat }) => {
  api.get('/im/genUserSig', c => {
    const { gamerId } = mustLogin(c.get('me'))
    return c.json(ok({ sdkAppid: APP_ID, gamerId, userSig: chat.sign(gamerId) }))
  })
}
