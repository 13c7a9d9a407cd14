/*
 * Redeems a list of App Store receipts for the logged-in gamer and adds the coins to the account.
 * Receipts that yield nothing are skipped, and the reply names the transactions that counted.
 */
import type { Family } from '../app'
import { readInput as input } from '../input'
import { mustLogin, ok } from '../reply'

export const applePay: Family = (api, { world, payments }) => {
  api.post('/vcoin/applePayVerify', async c => {
    const me = mustLogin(c.get('me'))
    const { iosReceiptDataList: sent } = (await input(c)).all
    const verified: string[] = []
    // Anything but an array counts as an empty list, so the reply is then empty too.
    for (const { iosReceiptData, transactionId } of Array.isArray(sent) ? (sent as Record<string, unknown>[]) : []) {
      const coins = payments.redeem(String(iosReceiptData), String(transactionId), me.gamerId)
      if (coins === undefined) continue
      world.accounts.get(me.gamerId)!.coins += coins
      verified.push(String(transactionId))
    }
    return c.json(ok(verified))
  })
}
