import type { C2cRefundScene } from '../../../src/api/c2cOrder'
import { DAY, MINUTE } from '../../clock'
import type { Transition } from '../lifeCycle'
import type { Order, Side } from './order'

type Action =
  | 'confirmAccept'
  | 'cancel'
  | 'rejectAccept'
  | 'uploadScreenshot'
  | 'confirmFinish'
  | 'applyRefund'
  | 'agreeRefund'
  | 'rejectRefund'
  | 'customerCancelRefund'
  | 'customerAppeal'
  | 'supportBuyer'
  | 'supportSeller'
  | 'refund'

export interface Row extends Transition<Order> {
  by?: Side | 'staff'
  action?: Action
  /** `back` returns coins and coupon, `earn` lets the seller's settlement run, `halt` pauses it. */
  money?: 'back' | 'earn' | 'halt'
  cause?: C2cRefundScene
}

export const ACCEPT_TIME = 10 * MINUTE

/** One refund request an order, and none after the seller was paid. */
const refundable: Pick<Row, 'from' | 'when'> = {
  from: ['SERVICE', 'COMPLETE', 'FINISH'],
  when: ({ refund, hold }) => !refund && hold.settlement?.status !== 'FINISH',
}

/** A paid order starts in MATCH. A side's move is pushed to the other side, a move of the clock or the staff to both. */
// prettier-ignore
export const table: Row[] = [
  { from: ['MATCH'],          by: 'seller', action: 'confirmAccept',                    to: 'SERVICE' },
  { from: ['MATCH'],          by: 'buyer',  action: 'cancel',                           to: 'CANCEL', money: 'back', cause: 'CUSTOMER_CANCEL_BEFORE_ACCEPT' },
  { from: ['MATCH'],          by: 'seller', action: 'rejectAccept',                     to: 'CANCEL', money: 'back', cause: 'QVP_REJECT_ACCEPT' },
  { from: ['MATCH'],                                                after: ACCEPT_TIME, to: 'CANCEL', money: 'back', cause: 'QVP_TIMEOUT_NOT_ACCEPT' },
  { from: ['SERVICE'],        by: 'seller', action: 'uploadScreenshot',                 to: 'COMPLETE' },
  { from: ['SERVICE'],                                                      after: DAY, to: 'REFUND', money: 'back', cause: 'QVP_TIMEOUT_NOT_UPLOAD_SCREENSHOT' },
  { from: ['COMPLETE'],       by: 'buyer',  action: 'confirmFinish',        after: DAY, to: 'FINISH', money: 'earn' },
  { ...refundable,            by: 'buyer',  action: 'applyRefund',                      to: 'PENDING_REFUND', money: 'halt' },
  { from: ['PENDING_REFUND'], by: 'seller', action: 'agreeRefund',          after: DAY, to: 'REFUND', money: 'back' },
  { from: ['PENDING_REFUND'], by: 'seller', action: 'rejectRefund',                     to: 'REJECT_REFUND' },
  { from: ['REJECT_REFUND'],  by: 'buyer',  action: 'customerCancelRefund', after: DAY, to: 'FINISH', money: 'earn' },
  { from: ['REJECT_REFUND'],  by: 'buyer',  action: 'customerAppeal',                   to: 'APPEAL' },
  { from: ['APPEAL'],         by: 'staff',  action: 'supportBuyer',                     to: 'REFUND', money: 'back' },
  { from: ['APPEAL'],         by: 'staff',  action: 'supportSeller',                    to: 'FINISH', money: 'earn' },
  { ...refundable,            by: 'staff',  action: 'refund',                           to: 'REFUND', money: 'back', cause: 'ADMIN_REFUND_ORDER' },
]
