/*
 * Answers what a chat needs to know about its two members: whether each of them sells, the
 * partner's status, and the open orders between them. It changes nothing and puts the reply
 * together from the shared world.
 */
import type { C2cChatApi } from '../../../src/api/c2cChat'
import { isOpen, otherSide, partyOf, sideOf } from '../../market/c2c/order'
import { statusTexts } from '../../market/catalogue/statusTexts'
import { serve } from '../../routes'
import { toOrder } from './rows'

export default serve<C2cChatApi>(({ world }) => ({
  'GET /gamer/getImSessionGamerInfo': ({ me, input }) => {
    const { catalogue, gamers, c2c } = world
    // The partner may also be an official account, which is no gamer.
    const partnerId = input.must('gamerId')
    // For a partner who doesn't sell this is undefined, and `status` and `statusDesc` then stay
    // undefined too.
    const seller = catalogue.sellers.get(partnerId)
    const status = seller && catalogue.statusOf(seller)
    return {
      myInfo: { isSignQvp: catalogue.sellers.has(me.gamerId) },
      gamerInfo: { isSignQvp: !!seller, status, statusDesc: status && statusTexts[status] },
      gamerIdentity: gamers.get(partnerId)?.identity,
      ...world.kf.chatInfo(me.gamerId, partnerId),
      orders: c2c
        .all()
        .reverse()
        .flatMap(order => {
          // Orders in which the caller has no side are dropped, as are closed ones and those with
          // somebody else.
          const side = sideOf(order, me.gamerId)
          return side && isOpen(order) && partyOf(order, otherSide(side)) === partnerId
            ? toOrder(world, order, side)
            : []
        }),
    }
  },
}))
