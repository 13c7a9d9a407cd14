import { STAFF_DELAY, type Player } from '../autoplay'
import { awaitsStaff, handleRating } from './ratings'

/** Staff answer negative ratings. */
const player: Player =
  ({ world }) =>
  () =>
    world.kf
      .where(awaitsStaff)
      .map(session => ({ since: session.rating!.at, delay: STAFF_DELAY, play: () => handleRating(world, session) }))

export default player
