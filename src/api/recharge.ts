import type { Id } from './common'

export type PayPlatform = 'WechatPay' | 'AliPay'
/** NOT_ORDER and CANCEL: no payment will come. */
export type PayStatus = 'PAY_SUCC' | 'NOT_PAY' | 'NOT_ORDER' | 'CANCEL'

export interface CoinPack {
  rechargeProductId: string
  rmbAmount: number
  vcoinAmount: number
  appleProductId?: string
}

export interface RechargeProduct {
  /** Coins per yuan. */
  rechargeRatio: number
  minRechargeAmount: number
  rechargeProduct: CoinPack[]
}

/** A product or an amount in yuan, the other empty. */
export interface RechargeOrder {
  amount: string | number
  rechargeProductId: Id
  payPlatform: PayPlatform
}

/** The payment parameters as the server signs them. */
export interface WxAppPayParams {
  appid: string
  noncestr: string
  packageValue: string
  partnerId: string
  prepayId: string
  timestamp: string
  sign: string
}

/** What a channel needs to take a payment: `appResult` for WeChat, `appPayString` for Alipay. */
export interface PayParams {
  appResult?: WxAppPayParams
  appPayString?: string
}

export interface AppleReceipt {
  iosReceiptData?: string
  transactionId: string
}

export interface RechargeApi {
  'GET /vgold/getRechargeProduct': { reply: RechargeProduct }
  /** Replies with the recharge id. */
  'POST /vcoin/createPayRecharge': { input: RechargeOrder; reply: string }
  'POST /vcoin/payRecharge': {
    input: { rechargeId: Id; wechatCode: string; payPlatform: PayPlatform; scene: 'APP' }
    reply: { unifiedOrderResult: PayParams }
  }
  'POST /vcoin/queryRechargePayStatus/:rechargeId': { reply: { platformPayStatus: PayStatus } }
  /** Replies with the transactions that are credited. */
  'POST /vcoin/applePayVerify': { input: { iosReceiptDataList: AppleReceipt[] }; reply: Id[] }
}

declare module './contract' {
  interface Endpoints extends RechargeApi {}
}
