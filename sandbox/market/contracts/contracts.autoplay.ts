import { STAFF_DELAY, type Player, type Turn } from '../../autoplay'
import type { Application } from './applications'

/** Staff approve every application, and a broker signs every team leader. */
const player: Player = ({ world }) => {
  const { applications } = world.contracts
  function turnIn({ gamerId, status, enteredAt: since }: Application): Turn | undefined {
    switch (status) {
      case 'APPLY':
        return { since, delay: STAFF_DELAY, play: () => applications.approve(gamerId) }
      case 'ACTIVATING':
        return { since, delay: STAFF_DELAY, play: () => applications.activate(gamerId) }
    }
  }
  return () => [...applications.latest.values()].flatMap(application => turnIn(application) ?? [])
}

export default player
