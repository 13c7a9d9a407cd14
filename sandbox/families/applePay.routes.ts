/*
 * Redeems the App Store receipts in a request and credits their coins through the ledger. The
 * reply lists the transactions that were credited; a receipt that yields no coins is left out
 * without failing the others.
 */
import type { ApplePayApi } from '../../src/api/applePay'
import { serve } from '../routes'

export default serve<ApplePayApi>(({ world, payments }) => ({
  'POST /vcoin/applePayVerify': ({ me, input }) => {
    const verified: string[] = []
    for (const receipt of input.records('iosReceiptDataList')) {
      const transactionId = receipt.text('transactionId')
      const coins = payments.redeem(receipt.text('iosReceiptData'), transactionId, me.gamerId)
      if (coins === undefined) continue
      world.ledger.deposit(me.gamerId, coins * 100, { type: '充值', summary: 'App Store充值' })
      verified.push(transactionId)
    }
    return verified
  },
}))
