import type { Id } from './common'

export interface AppleReceipt {
  iosReceiptData?: string
  transactionId: string
}

export interface ApplePayApi {
  /** Replies with the transactions that are credited. */
  'POST /vcoin/applePayVerify': { input: { iosReceiptDataList: AppleReceipt[] }; reply: Id[] }
}

declare module './contract' {
  interface Endpoints extends ApplePayApi {}
}
