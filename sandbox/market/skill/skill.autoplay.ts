import { STAFF_DELAY, type Player } from '../../autoplay'

/** Staff side with a buyer who appeals. */
const player: Player =
  ({ world: { skillOrders } }) =>
  () =>
    skillOrders.all
      .filter(({ state }) => state === 'APPEAL' || state === 'REVIEW')
      .map(order => ({
        since: order.appeal!.createdAt,
        delay: STAFF_DELAY,
        play: () => skillOrders.decide(order, 'agree'),
      }))

export default player
