import { SELLER_DELAY, STAFF_DELAY, type Player, type Turn } from '../../autoplay'
import { chatUser } from '../../chat/users'
import { MINUTE } from '../../clock'
import { sampleTerms } from './samples'

/** A butler turns what a player writes into an order, unless one is still unpaid. Staff grant refunds. */
const player: Player = ({ world }) => {
  const { accounts, butlerOrders: orders, chat, clock } = world
  const gamerIdOf = (userID: string) => [...accounts.keys()].find(gamerId => chatUser(gamerId) === userID) ?? ''
  const requests = new Map<string, Turn>()

  chat.listen(({ from, to, content }) => {
    const [buyerId, butlerId] = [gamerIdOf(from), gamerIdOf(to)]
    if (!accounts.get(butlerId)?.butlerIntro || content.type !== 'TIMTextElem') return
    const key = `${buyerId} ${butlerId}`
    function play(text: string) {
      requests.delete(key)
      const isUnpaid = orders.all.some(
        order => order.buyerId === buyerId && order.butlerId === butlerId && order.state === 'WAIT_PAY',
      )
      chat.sendText(
        { from: butlerId, to: buyerId },
        isUnpaid ? '记下啦，订单付款后我就去安排～' : '收到，我按你的要求写好了订单，看看合不合适～',
      )
      if (!isUnpaid) orders.create(butlerId, sampleTerms(world, buyerId, text))
    }
    requests.set(key, {
      gamerId: butlerId,
      since: clock.now(),
      delay: SELLER_DELAY,
      play: () => play(content.payload.text),
    })
  })

  return () => [
    // Older ones were left to a person who was logged in as the butler.
    ...[...requests.values()].filter(({ since }) => since + MINUTE > clock.now()),
    ...orders.all
      .filter(({ state }) => state === 'REFUND_APPLY')
      .map(order => ({ since: order.enteredAt, delay: STAFF_DELAY, play: () => orders.move(order, 'staff', 'agree') })),
  ]
}

export default player
