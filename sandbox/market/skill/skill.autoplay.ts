import { SELLER_DELAY, STAFF_DELAY, type Player, type Turn } from '../../autoplay'
import { picture } from '../../world/random'
import type { SkillOrder } from './table'

const answer = { text: '按约定的时间上线并完成了服务，截图可以证明。', imgs: [picture('photo', 711, 1280, 720)] }

/** The seller answers an appeal; after that, staff side with the buyer. */
const player: Player = ({ world: { skillOrders: orders } }) => {
  function turnIn(order: SkillOrder): Turn | undefined {
    const { enteredAt: since, sellerId: gamerId } = order
    switch (order.state) {
      case 'APPEAL':
        return { gamerId, since, delay: SELLER_DELAY, play: () => orders.answer(order, gamerId, answer) }
      case 'REVIEW':
        return { since, delay: STAFF_DELAY, play: () => orders.decide(order, 'agree') }
    }
  }
  return () => orders.all.flatMap(order => turnIn(order) ?? [])
}

export default player
