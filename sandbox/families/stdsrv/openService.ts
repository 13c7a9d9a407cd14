/*
 * Opens a sandbox with one funded buyer and drives a single standard service through its HTTP
 * endpoints, so that tests can tell a story in a few words. The steps share the id of the current
 * group: consult and order set it, and the other steps, the staff actions and the readers use it.
 * One of those two must therefore come first. The steps return the raw reply, so a test can also
 * check a refusal, while play throws on one.
 */
import type { Endpoint } from '../../../src/api/contract'
import { chatUser } from '../../chat/users'
import { SECOND } from '../../clock'
import { cast } from '../../market/catalogue/seeds/cast'
import { openSandbox } from '../../openSandbox'

/** A buyer without a past, and the gamer who is first in the queue. */
export const BUYER = '20007'
export const GAMER = cast.seller
export const STRANGER = '20013'
export const PRODUCTS = { P2P: '4101', P2PS: '4102', KF: '4103' }

/** For tests: one buyer's steps through a standard service. */
export function openService(productId = PRODUCTS.P2P) {
  const sandbox = openSandbox({ posts: 0 })
  const { world, as } = sandbox
  const { clock, ledger, chat, notices } = world
  ledger.deposit(BUYER, 1000_00, { type: '充值', summary: '充值' })

  const pushes: string[] = []
  // Listening starts before any step runs, so the pushes of the very first order are recorded too.
  // Kinds without the prefix are ignored, and the prefix is cut off to keep expectations short.
  notices.listen((gamerId, { businessID }) => {
    if (businessID.startsWith('stdsrv_')) pushes.push(`${gamerId} ${businessID.slice('stdsrv_'.length)}`)
  })

  // Shared by all steps. Until consult or order has set it, group() finds nothing despite its
  // non-null assertion.
  let imGroupId = ''
  const group = () => world.stdsrv.groups.get(imGroupId)!
  // Falls back to the expected gamer while the group has none, so that a gamer's step can be sent
  // too early and its refusal tested.
  const gamerId = () => group().gamer?.gamerId ?? GAMER
  const orderId = () => group().order!.orderId

  // The extra fields come from a function because ids such as the order's exist only once earlier
  // steps have run. The caller's default is also worked out per call, so after a replacement the
  // new gamer acts. Later spreads win: changes override fields, and fields override the group id.
  const call =
    (side: 'buyer' | 'gamer', endpoint: Endpoint, fields = () => ({})) =>
    (changes: object = {}, caller = side === 'buyer' ? BUYER : gamerId()) =>
      as(caller).send(endpoint, { imGroupId, ...fields(), ...changes })
  // The reply is spread last, so a code of its own replaces "succ". A staff reply without a code
  // thereby counts as a success in play.
  const staff = (action: string) => async () => {
    const response = await sandbox.app.request(`/sandbox/staff/stdsrv/${imGroupId}/${action}`, { method: 'POST' })
    return { code: 'succ', ...((await response.json()) as object) }
  }

  const steps = {
    async consult() {
      const result = await as(BUYER).post('/stdsrv/order/createConsulting', { productId })
      // A refused consultation has no data and leaves the former group current.
      imGroupId = result.data ?? imGroupId
      return result
    },
    async order(changes: object = {}, caller = BUYER) {
      const { skuId } = world.catalogue.products.get(productId)!.skus[0]!
      // A consultation is handed over only while its group has no order yet. Ordering again in the
      // same sandbox thus doesn't reuse the consultation of the previous order.
      const consultingId = imGroupId && !group().order ? group().consultingId : ''
      const input = { productId, skuId, consultingId, ...changes }
      const result = await as(caller).send('POST /stdsrv/order/createOrderV3', input)
      imGroupId = result.data?.imGroupId ?? imGroupId
      return result
    },
    heart: call('buyer', 'GET /stdsrv/order/heart/:imGroupId'),
    write: call('buyer', 'POST /stdsrv/order/recordSendMsg/:imGroupId'),
    callKf: call('buyer', 'POST /stdsrv/order/callKf/:imGroupId'),
    replace: call('buyer', 'POST /stdsrv/order/changeQvp', () => ({ changeGamerIdList: [gamerId()] })),
    serviceAppeal: call('buyer', 'POST /stdsrv/order/serviceAppeal/:imGroupId'),
    start: call('gamer', 'POST /stdsrv/order/qvpStartService/:imGroupId'),
    prove: call('gamer', 'POST /stdsrv/order/uploadProof', () => ({
      proofText: '完成',
      proofImgList: ['img/a.png', 'img/b.png'],
    })),
    finish: call('buyer', 'POST /stdsrv/order/finishOrder/:imGroupId'),
    comment: call('buyer', 'POST /stdsrv/order/commentOrder', () => ({ orderId: orderId(), star: 3 })),
    report: call('gamer', 'POST /stdsrv/order/reportCustomerAbnormal/:imGroupId'),
    echo: call('buyer', 'POST /stdsrv/order/echoForAbnormal/:imGroupId'),
    exit: call('gamer', 'POST /stdsrv/order/qvpExitForAbnormal/:imGroupId'),
    continue: call('buyer', 'POST /stdsrv/order/continueOrderForAbnormal'),
    cancel: call('buyer', 'POST /stdsrv/order/cancelOrder', () => ({ reason: '有事', isContinueCancel: true })),
    rejectCancel: call('buyer', 'POST /stdsrv/order/rejectCancel/:imGroupId'),
    appeal: call('buyer', 'POST /stdsrv/order/refundAppeal', () => ({
      refundReason: '太短',
      refundContent: '只玩了半局',
    })),
    join: staff('join'),
    ask: staff('ask'),
    agree: staff('agree'),
    refuse: staff('refuse'),
  }

  return {
    ...sandbox,
    steps,
    group,
    orderId,
    /** "<gamer id> <kind>", oldest first. */
    pushes,
    /** Steps that must succeed, separated by blanks; a number lets so many seconds pass. */
    async play(story: string) {
      // Steps run strictly one after the other, since each relies on the state the last one left.
      // "order 2 start" places an order, moves the clock by two seconds and then starts the
      // service as the gamer. The filter drops the empty words that double blanks produce.
      for (const word of story.split(' ').filter(Boolean)) {
        if (Number(word)) clock.advance(Number(word) * SECOND)
        else {
          const { code } = await steps[word as keyof typeof steps]()
          if (code !== 'succ') throw new Error(`"${word}" was refused in "${story}": ${code}`)
        }
      }
    },
    info: (viewer: string) => as(viewer).get('/stdsrv/order/getBizInfoForSession/:imGroupId', { imGroupId }),
    buyerOrder: async () => (await as(BUYER).get('/stdsrv/order/myOrder/:orderId', { orderId: orderId() })).data!,
    // Reads as the fixed GAMER, not as whoever serves the group now, so it still shows the first
    // gamer's view after a replacement.
    gamerOrder: async () =>
      (await as(GAMER).get('/stdsrv/order/myAcceptOrder', { orderId: orderId(), orderAcceptId: '' })).data!,
    /** The kinds of the service's cards that a member can see. */
    cards: (viewer: string) =>
      chat
        .group(imGroupId)
        .messages.filter(({ onlyFor }) => !onlyFor || onlyFor === chatUser(viewer))
        .flatMap(({ content }) =>
          'data' in content.payload ? (/stdsrv_(\w+)/.exec(content.payload.data)?.[1] ?? []) : [],
        ),
  }
}
export type Service = ReturnType<typeof openService>
