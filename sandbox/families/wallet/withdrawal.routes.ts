/*
 * Serves the wallet's withdrawal calls from the sandbox world: a tax preview, a request, and the
 * caller's own list and details. Requests are looked up by the caller's gamer id, and the
 * withdrawn total adds up the holds of those in state `SUCC`, so others count as 0.
 */
import type { WithdrawalApi } from '../../../src/api/withdrawal'
import { formatCents, mustBeAmount } from '../../market/money'
import { taxesOn } from '../../market/wallet/tax'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { toWithdrawalDetail, toWithdrawalRecord } from './rows'

export default serve<WithdrawalApi>(({ world: { games, withdrawals } }) => ({
  'POST /withdraw/calc': ({ me, input }) => {
    const amount = mustBeAmount(input.number('amount'))
    // Its result is ignored, so only a throw from here can stop the preview.
    withdrawals.checkAmount(me.gamerId, amount)
    return taxesOn(amount)
  },
  'POST /withdraw/apply': ({ me, input }) => ({
    withdrawalId: withdrawals.apply(me.gamerId, input.text('halvenaId'), mustBeAmount(input.number('amount'))).id,
  }),
  'POST /withdraw/list': ({ me, input }) => paged(input, withdrawals.of(me.gamerId), 'id', toWithdrawalRecord),
  'GET /withdraw/:id/detail': ({ me, input }) => toWithdrawalDetail(withdrawals.must(input.must('id'), me.gamerId)),

  'GET /vgold/getMyVgoldWithdrawalTotalAmount': ({ me }) =>
    formatCents(
      withdrawals.of(me.gamerId).reduce((sum, { state, hold }) => sum + (state === 'SUCC' ? hold.amount : 0), 0),
    ),

  'GET /clubGame/query/getClubGameList': () => [...games.values()].map(({ gameId, name }) => ({ gameId, name })),
}))
