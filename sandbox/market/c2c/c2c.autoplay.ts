import { SELLER_DELAY, STAFF_DELAY, type Player, type Turn } from '../../autoplay'
import type { Order } from './order'
import { sampleProof, sampleRejection } from './samples'

/** The seller accepts and delivers, and refunds only what wasn't delivered. Staff side with the buyer. */
const player: Player = ({ world: { c2c } }) => {
  function turnIn(order: Order): Turn | undefined {
    const { enteredAt: since, sellerId: gamerId } = order
    const sellers = (play: () => void, delay = SELLER_DELAY) => ({ gamerId, since, delay, play })
    switch (order.state) {
      case 'MATCH':
        return sellers(() => c2c.move(order, 'seller', 'confirmAccept'))
      case 'SERVICE':
        return sellers(() => c2c.uploadProof(order, 'seller', sampleProof(order)), 3 * SELLER_DELAY)
      case 'PENDING_REFUND':
        return order.proof
          ? sellers(() => c2c.rejectRefund(order, 'seller', sampleRejection(order)))
          : sellers(() => c2c.move(order, 'seller', 'agreeRefund'))
      case 'APPEAL':
        return { since, delay: STAFF_DELAY, play: () => c2c.decideAppeal(order, 'supportBuyer') }
    }
  }
  return () => c2c.all().flatMap(order => turnIn(order) ?? [])
}

export default player
