/** How a refund was negotiated, for standard-service and C2C orders alike. */
export interface RefundNegotiationRecord {
  /** The buyer cancels, the buyer complains, or staff ask. */
  type: 'CANCEL' | 'APPEAL' | 'REFUND'
  customerAvatar: string
  customerNickName: string
  createDt: string
  refundAmount: number
  refundReason: string
  refundContent: string
  /** Joined by ",". */
  refundImgs: string

  // Once staff have answered:
  kfId?: string
  kfAvatar?: string
  kfNickname?: string
  refundDt?: string
  refundRemark?: string
}

export interface RefundApi {
  'GET /stdsrv/order/orderRefundHistory/:orderRefundId': { reply: RefundNegotiationRecord }
}

declare module './contract' {
  interface Endpoints extends RefundApi {}
}
