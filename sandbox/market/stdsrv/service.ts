/*
 * Carries out what the members of a group do from the first message to the comment. Operations
 * that change the state go through life.move, whose optional callback writes the data belonging to
 * the move, such as the start time or the proof. Messages, roles and calls for staff leave that
 * route aside and are published instead. The group is looked up for the caller first, so that a
 * wrong member or a wrong moment is refused before anything is written.
 */
import { chatUser } from '../../chat/users'
import type { World } from '../../world'
import type { StandardReview } from '../catalogue'
import { stateChanged, unauthorized, type Engine } from './engine'
import { acceptanceOf, sideOf, type Acceptance, type Group } from './records'
import { REPORT_DELAY } from './rules'

/** What buyer and gamer do in the course of a service. Every operation takes the group's id and the caller's. */
export function createService({ clock, chat }: World, engine: Engine) {
  const { groups, life, dispatch, openOrder, openUnmuted } = engine

  function buyerWrote(group: Group) {
    group.hasBuyerWritten = true
    // IDLE_TIME measures silence, so a message calls life.start while the buyer can still order.
    if (life.can(group, 'buyer', 'order')) life.start(group)
  }
  // Messages sent in the chat arrive here, and recordMessage is the second way into buyerWrote.
  // The sender is compared as a chat user, not by gamer id.
  chat.listen(({ to, from }) => {
    const group = groups.get(to)
    if (group && from === chatUser(group.buyerId)) buyerWrote(group)
  })

  // Needs an acceptance with startedAt; both callers have opened the order for the report first.
  const servedFor = (group: Group) => clock.now() - acceptanceOf(group)!.startedAt!

  return {
    heartbeat(imGroupId: string, gamerId: string): Group {
      const { group, side } = groups.enter(imGroupId, gamerId)
      if (side !== 'buyer') throw unauthorized()
      group.lastHeartbeatAt = clock.now()
      // A consultation gets no gamer without a fresh heartbeat, so this one may make a match
      // possible.
      if (group.state === 'alone') dispatch.schedule()
      return group
    },
    recordMessage(imGroupId: string, gamerId: string) {
      const group = openUnmuted(imGroupId, gamerId, 'buyer')
      buyerWrote(group)
      groups.publish(group)
    },
    sendRole(imGroupId: string, gamerId: string, { characterName, serverName }: Group['roles'][string]) {
      const group = openUnmuted(imGroupId, gamerId)
      // Copies the two fields, so that nothing else in the input is stored.
      group.roles[gamerId] = { characterName, serverName }
      groups.publish(group)
    },
    callAgent(imGroupId: string, gamerId: string) {
      const group = openUnmuted(imGroupId, gamerId, 'buyer')
      // Keeps the time of the first call, from which the wait for staff counts.
      group.agentCalledAt ??= clock.now()
      groups.publish(group)
    },

    start(imGroupId: string, gamerId: string) {
      const group = openOrder(imGroupId, gamerId, 'start')
      life.move(group, 'gamer', 'start', () => (acceptanceOf(group)!.startedAt = clock.now()))
    },
    uploadProof(imGroupId: string, gamerId: string, proof: NonNullable<Acceptance['proof']>) {
      const group = openOrder(imGroupId, gamerId, 'uploadProof')
      life.move(group, 'gamer', 'uploadProof', () => {
        acceptanceOf(group)!.proof = proof
        // The wait for the automatic finish begins with the proof, not with the start.
        group.order.autoFinishFrom = clock.now()
      })
    },
    finish: (imGroupId: string, gamerId: string) =>
      life.move(openOrder(imGroupId, gamerId, 'finish'), 'buyer', 'finish'),
    comment(imGroupId: string, gamerId: string, comment: Pick<StandardReview, 'star' | 'content' | 'imgs'>) {
      const group = openOrder(imGroupId, gamerId, 'comment')
      life.move(group, 'buyer', 'comment', () => engine.addComment(group, comment))
    },

    // --- The buyer doesn't respond

    /** How long the service has run, if the gamer may report the buyer once that is long enough. */
    checkReport: (imGroupId: string, gamerId: string) => servedFor(openOrder(imGroupId, gamerId, 'report')),
    report(imGroupId: string, gamerId: string) {
      const group = openOrder(imGroupId, gamerId, 'report')
      // For a service started at 12:00, a report at 12:04 is refused and one at 12:05 passes.
      if (servedFor(group) < REPORT_DELAY) throw stateChanged('服务时长不足，暂时不能反馈')
      life.move(group, 'gamer', 'report', () => (group.order.reportedAt = clock.now()))
    },
    echo: (imGroupId: string, gamerId: string) => life.move(openOrder(imGroupId, gamerId, 'echo'), 'buyer', 'echo'),
    exit(imGroupId: string, gamerId: string) {
      // The buyer's answer may have removed the gamer already; the app takes this refusal as done.
      const group = groups.get(imGroupId)
      if (!group || sideOf(group, gamerId) !== 'gamer') throw unauthorized()
      life.move(group, 'gamer', 'exit')
    },
    continueOrder(imGroupId: string, gamerId: string, notes: string[] = []) {
      const group = openOrder(imGroupId, gamerId, 'continue')
      life.move(group, 'buyer', 'continue', () => group.notes.push(...notes))
    },
  }
}
