import { DAY } from '../../clock'
import type { SkillService } from '../catalogue'
import type { Coupon } from '../coupons'
import type { Hold } from '../ledger'
import type { Stateful, Transition } from '../lifeCycle'

export const SERVICE_TIME = DAY

/** One side's statement to the staff. */
export interface Statement {
  text: string
  imgs: string[]
}

export interface SkillOrder extends Stateful {
  id: string
  /** APPEAL waits for the seller's answer, REVIEW only for the staff. */
  state: 'SERVICE' | 'FINISH' | 'APPEAL' | 'REVIEW' | 'REFUND'
  buyerId: string
  sellerId: string
  service: SkillService
  remark: string
  hold: Hold
  coupon?: Coupon
  createdAt: number
  isReviewed?: boolean
  appeal?: Statement & { id: string; reason: string; answer?: Statement }
}

export interface Row extends Transition<SkillOrder> {
  by?: 'buyer' | 'seller' | 'staff'
  action?: 'review' | 'appeal' | 'answer' | 'agree' | 'refuse'
  money?: 'earn' | 'halt' | 'back'
}

const canAppeal = ({ appeal, hold }: SkillOrder) => !appeal && hold.settlement?.status !== 'FINISH'

/** A skill order is paid when it is created, and nobody accepts or ends it. */
export const table: Row[] = [
  { from: ['SERVICE'], after: SERVICE_TIME, to: 'FINISH', money: 'earn' },
  { from: ['FINISH'], by: 'buyer', action: 'review', when: order => !order.isReviewed, to: 'FINISH' },
  { from: ['SERVICE', 'FINISH'], by: 'buyer', action: 'appeal', when: canAppeal, to: 'APPEAL', money: 'halt' },
  { from: ['APPEAL'], by: 'seller', action: 'answer', after: DAY, to: 'REVIEW' },
  { from: ['APPEAL', 'REVIEW'], by: 'staff', action: 'agree', to: 'REFUND', money: 'back' },
  { from: ['APPEAL', 'REVIEW'], by: 'staff', action: 'refuse', to: 'FINISH', money: 'earn' },
]
