import type { PayParams, PayStatus } from './recharge'

/** WeChat Pay or Alipay, as orders name them. */
export type PayType = 'WX' | 'ZFB'

/** "PUBLIC": the buyer comes back from WeChat's own authorisation page with a code. */
export type PayScene = 'APP' | 'PUBLIC'

export interface PayInfoRequest {
  payType: PayType
  scene: PayScene
  orderId: string
  wechatCode: string
}

export interface PayInfo {
  orderId: string
  unifiedOrderResult: PayParams
}

export interface OrderPayStatus {
  /** "PAYING": the channel has not confirmed the payment yet. */
  platformPayStatus: PayStatus | 'PAYING'
}
