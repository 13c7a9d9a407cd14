import { SELLER_DELAY, STAFF_DELAY, type Player, type Turn } from '../../autoplay'
import type { Group } from './records'
import { hasProof, isBuyerPresent } from './rules'
import { agentGreeting, gamerGreeting, sampleProof } from './samples'
import { states } from './states'

/** The gamer greets, starts and sends the proof. Staff come when they are called, and side with the buyer. */
const player: Player = ({ world: { chat, clock, staff, stdsrv } }) => {
  const greeted = new WeakSet<object>()

  function* gamerTurns(group: Group): Iterable<Turn> {
    const { imGroupId, gamer, state, enteredAt: since } = group
    if (!gamer || states[state].isMute) return
    const { gamerId } = gamer
    function greet() {
      greeted.add(gamer!)
      chat.sendText({ groupID: imGroupId, from: gamerId }, gamerGreeting(group))
    }
    if (!greeted.has(gamer)) yield { gamerId, since: gamer.since, delay: SELLER_DELAY / 2, play: greet }
    // Slow enough for the buyer to replace the gamer or to cancel.
    if (state === 'WAIT_START')
      yield { gamerId, since, delay: 3 * SELLER_DELAY, play: () => stdsrv.start(imGroupId, gamerId) }
    if (state === 'SRVING' && !hasProof(group))
      yield {
        gamerId,
        since,
        delay: 3 * SELLER_DELAY,
        play: () => stdsrv.uploadProof(imGroupId, gamerId, sampleProof(group)),
      }
  }

  function* staffTurns(group: Group): Iterable<Turn> {
    const { imGroupId, agentCalledAt, agentId, state, enteredAt } = group
    function join() {
      staff.act('stdsrv', imGroupId, 'join')
      chat.sendText({ groupID: imGroupId, from: group.agentId }, agentGreeting(group))
    }
    // The app promises a buyer who leaves an empty consultation that the call waits for their return.
    const isPaused = state === 'alone' && !isBuyerPresent(group, clock.now())
    if (agentCalledAt && !agentId && !isPaused && !states[state].isMute)
      yield { since: agentCalledAt, delay: SELLER_DELAY, play: join }
    if (state === 'CANCELING' || state === 'REFUNDING')
      yield { since: enteredAt, delay: STAFF_DELAY, play: () => staff.act('stdsrv', imGroupId, 'agree') }
  }

  return () => stdsrv.groups.all().flatMap(group => [...gamerTurns(group), ...staffTurns(group)])
}

export default player
