// @vitest-environment node
import { expect, test } from 'vitest'
import { HOUR } from '../../clock'
import { FIRST } from '../../world/accounts'
import { BUYER, GAMER, openService, STRANGER } from './openService'

// Uses the seeded first account, not the buyer of openService. The clock moves on first because
// time can change orders, and the seeds must still cover ten statuses afterwards.
test('the first account has an order in each status, also an hour later, and every product can still be matched', async () => {
  const { player, world } = openService()
  world.clock.advance(HOUR)
  const list = async (filter: object) =>
    (await player(FIRST).post('/stdsrv/order/pagedQueryOrders', { pageNum: 1, pageSize: 50, ...filter })).data!
  const orders = await list({})
  expect(new Set(orders.map(({ status }) => status)).size).toBe(10)
  // The dates are compared as texts, which works as long as their format puts the larger units
  // first. Mapping creates a new array, so sorting in place leaves the received rows alone.
  expect(orders.map(({ createDt }) => createDt)).toEqual(
    orders
      .map(({ createDt }) => createDt)
      .sort()
      .reverse(),
  )
  // The array must match in length too, so this also proves that key and status are applied
  // together and leave a single row.
  expect(await list({ searchKey: '夜航', status: 'CANCEL' })).toMatchObject([{ qvpGamerId: GAMER }])

  const { products, sellersOfProduct } = world.catalogue
  // Products without a seller are left out, since nobody could be matched for them.
  const offered = [...products.values()].filter(({ productId }) => sellersOfProduct(productId).length)
  // Comparing with an empty list makes a failure print the products that have no free gamer.
  expect(offered.filter(product => !world.stdsrv.dispatch.freeGamers(product, BUYER).length)).toEqual([])
})

test('an order, its proof, comment and refund are unknown to a stranger', async () => {
  const service = openService()
  // Leaves a proof, a comment and a refused refund behind, so each read below has something to
  // show to its rightful viewer.
  await service.play('order 2 start prove finish comment appeal refuse')
  // The gamer's row is the one that carries the acceptance's id as well as the other two.
  const { orderId, orderAcceptId, orderRefundId } = await service.gamerOrder()
  const ids = { orderId, orderAcceptId, orderRefundId }
  // The refused refund reads as 0 in the order but keeps the 15 asked for in its history. As
  // nothing was returned, the gamer still earns on the full 15: a fee of 1.5 leaves 13.5.
  const reads = [
    [BUYER, 'GET /stdsrv/order/myOrder/:orderId', { status: 'REFUNDFAIL' }],
    [BUYER, 'GET /stdsrv/order/myOrderRefund/:orderRefundId', { refundStatus: 'REJECT', refundAmount: 0 }],
    [BUYER, 'GET /stdsrv/order/queryAppealInfo/:orderId', { appealSubmitSecond: 0 }],
    [BUYER, 'GET /stdsrv/order/orderRefundHistory/:orderRefundId', { type: 'APPEAL', refundAmount: 15, kfId: '20017' }],
    [GAMER, 'GET /stdsrv/order/myAcceptOrder', { serviceFee: 1.5, qvpRevenue: 13.5 }],
    [GAMER, 'GET /stdsrv/order/queryAcceptOrderProof/:orderAcceptId', { proofImgs: 'img/a.png,img/b.png' }],
    [GAMER, 'GET /stdsrv/order/queryOrderComment/:orderId', [{ star: 3 }]],
  ] as const
  for (const [viewer, endpoint, data] of reads) {
    // The rightful viewer goes first and proves that the ids are valid. The stranger's refusal
    // with the same ids can then only come from who is asking.
    expect(await service.as(viewer).send(endpoint, ids), endpoint).toMatchObject({ data })
    expect(await service.as(STRANGER).send(endpoint, ids), endpoint).toMatchObject({ code: 'data_not_found' })
  }
})

// A list reads a row again by its refund's id, if it has one, when the buyer comes back from the group.
test.each([
  ['ask', 'rejectCancel', { status: 'SRVING', isInAbnormal: false }],
  ['ask', 'cancel', { status: 'REFUND', refundStatus: 'REFUND', refundRemark: '服务无法继续，客服发起退款' }],
  ['cancel refuse', 'finish appeal agree', { status: 'REFUND', refundStatus: 'REFUND' }],
])('a row that was read after "%s" is up to date after: %s', async (before, after, expected) => {
  const { play, as, buyerOrder } = openService()
  await play(`order 2 start ${before}`)
  // The ids are taken before the second part of the story, as a list would have kept them. A
  // proposal by the staff has no refund record, so the first two rows read by order id. In the
  // third the id belongs to the refused cancellation, and the reply must nevertheless show the
  // later appeal.
  const { orderId, orderRefundId } = await buyerOrder()
  await play(after)
  const query = { id: orderRefundId ?? orderId, type: orderRefundId ? 'ORDER_REFUND' : 'ORDER' } as const
  expect((await as(BUYER).get('/stdsrv/order/getOrderListSingle', query)).data).toMatchObject(expected)
})

test('a saved game role can be sent to the group by its owner only', async () => {
  const { play, as, group, info } = openService()
  await play('order 2')
  // The mark is read before anything is sent, so that the last check can tell that sending the
  // role raised it.
  const { imGroupId, mark } = group()
  const role = { gameAccountId: '', gameId: '1001', characterName: '小风', serverName: '一区' }
  const create = async (changes: object) =>
    (await as(BUYER).post('/gameAccount/createGameAccount', { ...role, ...changes })).code
  // Only one field is bad in each attempt, so each code can be traced to its field.
  expect(await create({ serverName: '卖外挂' })).toBe('game_account.server_name_is_sensitive_word')
  expect(await create({ characterName: '卖外挂' })).toBe('game_account.character_name_is_sensitive_word')
  await create({})
  const { data: roles = [] } = await as(BUYER).get('/gameAccount/getGameAccounts/:gameId', { gameId: '1001' })
  // One role after three attempts shows that the two refused ones saved nothing.
  expect(roles).toHaveLength(1)

  const saved = { ...roles[0]!, characterName: '大风' }
  const sent = { imGroupId, gameAccountId: saved.gameAccountId }
  // The gamer belongs to the group but doesn't own the role, so membership alone must not let him
  // change or send it.
  expect(await as(GAMER).post('/gameAccount/updateGameAccount', saved)).toMatchObject({ code: 'data_not_found' })
  expect(await as(GAMER).post('/stdsrv/order/sendGameAccount', sent)).toMatchObject({ code: 'data_not_found' })
  await as(BUYER).post('/gameAccount/updateGameAccount', saved)
  await as(BUYER).post('/stdsrv/order/sendGameAccount', sent)
  const { memberList, lastUpdateStr } = (await info(GAMER)).data!
  // The buyer's entry has the changed name, so the update was stored before sending; the gamer has
  // sent no role and stays blank.
  expect(memberList.map(({ gamerCharacterName }) => gamerCharacterName)).toEqual(['大风', ''])
  expect(Number(lastUpdateStr)).toBeGreaterThan(mark)
})
