import { cast } from '../catalogue/seeds/cast'
import { toCents } from '../money'
import type { Move, MovesOf } from '../randomPlay/game'

const movesOf: MovesOf = ({ sandbox: { app, world }, random, buyers, as, staff, recent, spoil }) => {
  const { ledger, withdrawals } = world
  const sellerId = cast.seller
  const seeded = withdrawals.all.size
  const applied = () => [...withdrawals.all.values()].slice(seeded)
  const recharges: { gamerId: string; rechargeId: string; billId?: string }[] = []
  const reached = new Set<string>()
  ledger.deposit(sellerId, 10_000_00, { type: '平台奖励', summary: '' }, 'income')

  const createRecharge: Move = async () => {
    const gamerId = random.one(buyers.slice(0, -1))
    const result = await as(gamerId).send(
      'POST /vcoin/createPayRecharge',
      spoil({ payPlatform: 'AliPay', amount: random.between(1, 9999) / 100 }),
    )
    if (result.data) recharges.push({ gamerId, rechargeId: result.data })
    return result
  }
  const startPayment: Move = () => {
    const recharge = recent(recharges)
    return (
      recharge &&
      as(random.chance(0.8) ? recharge.gamerId : sellerId)
        .send('POST /vcoin/payRecharge', spoil({ rechargeId: recharge.rechargeId, payPlatform: 'AliPay' }))
        .then(result => {
          recharge.billId ??= result.data?.unifiedOrderResult.appPayString?.split('=')[1]
          return result
        })
    )
  }
  const payBill: Move = async () => {
    const { ok } = await app.request(`/sandbox/bills/${recent(recharges)?.billId}/pay`, { method: 'POST' })
    if (ok) reached.add('recharged')
    return { code: ok ? 'succ' : 'refused' }
  }
  const withdraw: Move = () =>
    as(random.chance(0.8) ? sellerId : random.one(buyers)).send(
      'POST /withdraw/apply',
      spoil({
        halvenaId: withdrawals.payoutAccountOf(sellerId)?.halvenaId,
        amount: random.between(80_00, 300_00) / 100,
      }),
    )
  const decide: Move = () => {
    const withdrawal = recent(applied())
    return withdrawal && staff('withdrawal', withdrawal.id, random.one(['pay', 'fail']))
  }

  /** The wallet's figures must be those of the bill: money in less money out. */
  const compareBill: Move = async () => {
    const gamerId = random.one([sellerId, ...buyers])
    const client = as(gamerId)
    const total = async (dir: 'I' | 'O') =>
      toCents(Number((await client.post('/vgold/getMyVgoldTransactionTotalAmount', { dir })).data))
    const { data } = await client.get('/vcoin/getMyCurrencyBalance')
    const coins = ledger
      .bill(gamerId, 'coins')
      .reduce((sum, { dir, amount }) => sum + (dir === 'I' ? amount : -amount), 0)
    const isRight =
      toCents(Number(data?.vcoinBalance?.balance)) === coins &&
      toCents(Number(data?.vgoldBalance?.balance)) === (await total('I')) - (await total('O'))
    return { code: isRight ? 'succ' : 'error' }
  }

  return {
    moves: {
      createRecharge: [2, createRecharge],
      startPayment: [3, startPayment],
      payBill: [3, payBill],
      withdraw: [3, withdraw],
      decide: [1, decide],
      compareBill: [1, compareBill],
    },
    goals: ['recharged', 'PROC', 'SUCC', 'FAIL'],
    reached: () => [...reached, ...applied().map(({ state }) => state)],
    snapshot: () => applied().map(({ state }) => state),
    audit: () => [
      ...applied()
        .filter(({ state, hold }) => hold.left() !== (state === 'PROC' ? hold.amount : 0))
        .map(({ id, state }) => `withdrawal ${id} is ${state} with the wrong amount held`),
      ...(applied().filter(({ state }) => state === 'PROC').length > 1 ? ['two withdrawals are in progress'] : []),
    ],
  }
}

export default movesOf
