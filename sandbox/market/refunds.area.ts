import { defineArea } from '../world/area'
import type { Cents } from './money'

/** A buyer's request for a refund, of a C2C or a standard order: what the negotiation record shows. */
export interface Refund {
  orderRefundId: string
  /** The buyer cancels, the buyer complains, or staff ask. */
  type: 'CANCEL' | 'APPEAL' | 'REFUND'
  buyerId: string
  sellerId?: string
  createdAt: number
  amount: Cents
  reason: string
  content: string
  /** Object keys joined by ",". */
  images: string
  /** The staff's answer. */
  decision?: { at: number; remark: string }
}

function createRefunds() {
  const refunds = new Map<string, Refund>()
  return {
    get: (orderRefundId: string) => refunds.get(orderRefundId),
    /** Keep the record with the order, and set its `decision` when staff have answered. */
    open(request: Omit<Refund, 'orderRefundId'>): Refund {
      const refund = { ...request, orderRefundId: String(5_000_001 + refunds.size) }
      refunds.set(refund.orderRefundId, refund)
      return refund
    },
  }
}

declare module '../world/area' {
  interface Areas {
    refunds: ReturnType<typeof createRefunds>
  }
}

export default defineArea('refunds', createRefunds)
