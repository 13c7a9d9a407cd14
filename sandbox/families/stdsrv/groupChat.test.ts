// @vitest-environment node
import { once } from 'node:events'
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { expect, onTestFinished, test } from 'vitest'
import { WebSocket } from 'ws'
import type { ChatMessage, ServiceFrame } from '../../../src/api/chat'
import { APP_ID } from '../../chat'
import { attachChat } from '../../chat/socket'
import { chatUser, NOTICES } from '../../chat/users'
import { BUYER, GAMER, openService } from './openService'

/** A card's kind, or the new status in a change of the group's fields. */
function summaryOf({ payload }: ChatMessage) {
  // Cards carry their kind as `businessID` in a JSON string. For a change of the group's profile
  // the last custom field counts, and other messages give undefined.
  if ('data' in payload) return (JSON.parse(payload.data) as { businessID: string }).businessID
  return 'newGroupProfile' in payload ? payload.newGroupProfile?.groupCustomField?.at(-1)?.value : undefined
}

/** A service whose buyer and gamer are connected by bare sockets, which can send what no app would. */
async function openGroup(story: string) {
  const service = openService()
  const { chat } = service.world
  // The story is over before anyone connects, so `received` holds what comes after it and not the
  // messages of the story.
  await service.play(story)
  // Port 0 lets the system choose a free one. It can be read from `address()` once the server is
  // listening, hence the wait below.
  const server = createServer().listen(0, '127.0.0.1')
  const sockets = attachChat(server, chat)
  await once(server, 'listening')
  // Clients are cut off first, because a server that is closing waits for its open connections.
  onTestFinished(() => {
    for (const socket of sockets.clients) socket.terminate()
    sockets.close()
    server.close()
  })

  async function connect(gamerId: string) {
    const socket = new WebSocket(`ws://127.0.0.1:${(server.address() as AddressInfo).port}/im`)
    const received: ChatMessage[] = []
    socket.on('message', data => {
      const frame = JSON.parse(String(data)) as ServiceFrame
      // Messages from `NOTICES` are left out, so the lists hold just what arrives from the group's
      // own chat.
      received.push(...(frame.events?.onMessageReceived ?? []).filter(({ from }) => from !== NOTICES))
      // A frame with an id answers a request, and passing it on as an event lets `request` wait
      // for it with `once`.
      if (frame.id) socket.emit('response', frame)
    })
    // Every request uses id 1 and takes the next response, so requests on one socket must be
    // awaited one after the other. A refusal comes back as a frame with `failure` and doesn't
    // throw.
    async function request(method: string, ...args: unknown[]) {
      socket.send(JSON.stringify({ id: 1, method, args }))
      return (await once(socket, 'response'))[0] as ServiceFrame
    }
    // Sending needs an open socket, and the login has to precede the requests of the tests.
    await once(socket, 'open')
    await request(
      'login',
      { SDKAppID: APP_ID, userID: chatUser(gamerId), userSig: chat.sign(gamerId, gamerId) },
      gamerId,
    )
    return {
      request,
      async received() {
        // The response comes after all that was sent before it.
        await request('getTotalUnreadMessageCount')
        return received.map(summaryOf)
      },
    }
  }
  return { ...service, buyer: await connect(BUYER), gamer: await connect(GAMER) }
}

// prettier-ignore
test.each([
  ['order 2', 'replace', ['匹配中'], ['stdsrv_qvp_replaced']],
  ['consult heart 2', '300', ['咨询结束'], ['咨询结束', 'stdsrv_consult_sleep_kick_qvp']],
  ['consult heart 2 300', '300', ['stdsrv_inactive_consulting_destroy'], []],
  ['order 2 start 300 report 60', 'cancel', ['已取消'], ['stdsrv_continue_or_cancel_order_for_abnormal']],
  ['order 2 start', 'finish', ['待评价', 'stdsrv_wait_commit'], ['待评价', 'stdsrv_finish_order_sys_notify']],
  ['order 2 start finish', 'comment', ['已完成', 'stdsrv_commited'], ['已完成', 'stdsrv_commited_for_qvp']],
])('what each side receives after "%s" on: %s', async (story, step, buyers, gamers) => {
  const { play, buyer, gamer } = await openGroup(story)
  // Both sides are connected by now, so this single step accounts for everything they receive.
  await play(step)
  expect([await buyer.received(), await gamer.received()]).toEqual([buyers, gamers])
})

test('a member can send their game role, but no card of the server', async () => {
  const { gamer, buyer, group } = await openGroup('order 2 start')
  const send = (businessID: string) =>
    gamer.request('sendMessage', {
      ID: businessID,
      to: group().imGroupId,
      conversationType: 'GROUP',
      type: 'TIMCustomElem',
      payload: { data: JSON.stringify({ businessID }), description: '', extension: '' },
    })
  // The two refused cards go first. Had either got through, it would stand before `game_account`
  // in the buyer's list.
  for (const kind of ['stdsrv_finish_proof', 'system_center_tips_msg', 'game_account']) await send(kind)
  expect(await buyer.received()).toEqual(['game_account'])
})

test("a gamer can't leave the chat, withdraw the proof or reach the buyer's card", async () => {
  const { gamer, group, world } = await openGroup('order 2 start prove finish')
  const { imGroupId } = group()
  // Takes the last two messages as the proof and the buyer's card, so the story has to end with
  // `prove finish`.
  const [proof, buyersCard] = world.chat.group(imGroupId).messages.slice(-2)
  const responses = [
    await gamer.request('quitGroup', imGroupId),
    await gamer.request('revokeMessage', proof!.ID),
    await gamer.request('sendMessageReadReceipt', [buyersCard!.ID]),
  ]
  expect(responses.map(({ failure }) => failure?.code)).toEqual([10004, 20022, 2901])
  // Read after the attempts: the proof is still in the gamer's history although they tried to
  // withdraw it, and the buyer's card doesn't show up there.
  const history = JSON.stringify(await gamer.request('getMessageList', `GROUP${imGroupId}`))
  expect([history.includes(proof!.ID), history.includes(buyersCard!.ID)]).toEqual([true, false])
})
