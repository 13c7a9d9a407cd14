import type { StdsrvCard } from '../../../src/api/stdsrvGroup'
import type { Transition } from '../lifeCycle'
import type { PushKind } from './messages'
import type { Group, Side } from './records'
import {
  AUTO_COMMENT_TIME,
  AUTO_FINISH_TIME,
  canContinue,
  hasProof,
  IDLE_TIME,
  PROPOSAL_TIME,
  RESPONSE_TIME,
} from './rules'
import type { State } from './states'

export type Action =
  | 'match'
  | 'order'
  | 'changeQvp'
  | 'serviceAppeal'
  | 'start'
  | 'uploadProof'
  | 'finish'
  | 'comment'
  | 'report'
  | 'echo'
  | 'exit'
  | 'continue'
  | 'cancel'
  | 'rejectCancel'
  | 'refundAppeal'
  | 'join'
  | 'ask'
  | 'agree'
  | 'refuse'

export interface Row extends Transition<Group> {
  by?: Side | 'dispatch'
  action?: Action
  /** The buyer has paid before the first row. `halt` keeps the gamer's income pending; `earn` lets it go on. */
  money?: 'earn' | 'halt' | 'back'
  removesGamer?: true
  /** At most one for each, since an app reads only the last push of a batch. */
  push?: { buyer?: PushKind; gamer?: PushKind }
  cards?: StdsrvCard['businessID'][]
}

/** The same row for several states, none of which it leaves. */
const staying = (states: State[], row: Omit<Row, 'from' | 'to'>): Row[] =>
  states.map(state => ({ ...row, from: [state], to: state }))

const matched = { gamer: 'new_order', buyer: 'match_qvp_success' } as const
const replaced = { removesGamer: true, push: { gamer: 'qvp_replaced' } } as const
const dismissed = { removesGamer: true, push: { gamer: 'continue_or_cancel_order_for_abnormal' } } as const
const finished = 'finish_order_sys_notify'
const commented: Row['cards'] = ['stdsrv_commited', 'stdsrv_commited_for_qvp']

// prettier-ignore
export const table: Row[] = [
  // Consulting. Whatever the buyer writes resets the idle timer.
  { from: ['alone'], by: 'dispatch', action: 'match', when: ({ product }) => product.bizType !== 'KF', to: 'talking', push: matched },
  { from: ['alone'], by: 'staff', action: 'join', when: ({ product }) => product.bizType === 'KF', to: 'talking' },
  { from: ['talking'], by: 'buyer', action: 'changeQvp', when: ({ product }) => product.bizType === 'P2P', to: 'alone', ...replaced },
  { from: ['alone', 'talking'], after: IDLE_TIME, to: 'frozen', removesGamer: true, push: { gamer: 'consult_sleep_kick_qvp' } },
  { from: ['frozen'], after: IDLE_TIME, to: 'gone', push: { buyer: 'inactive_consulting_destroy' } },

  // Ordering
  { from: ['talking'], by: 'buyer', action: 'order', when: ({ gamer }) => !!gamer, to: 'WAIT_START', push: { gamer: 'new_order' } },
  { from: ['alone', 'talking'], by: 'buyer', action: 'order', to: 'MATCH' },
  { from: ['MATCH'], by: 'dispatch', action: 'match', to: 'WAIT_START', push: matched },
  { from: ['WAIT_START'], by: 'buyer', action: 'changeQvp', when: ({ product }) => product.bizType !== 'P2PS', to: 'MATCH', ...replaced },
  { from: ['MATCH', 'WAIT_START'], by: 'buyer', action: 'cancel', to: 'CANCEL', money: 'back' },

  // The service
  { from: ['WAIT_START'], by: 'gamer', action: 'start', to: 'SRVING', push: { buyer: 'start' } },
  { from: ['SRVING'], by: 'buyer', action: 'serviceAppeal', to: 'MATCH', ...replaced },
  ...staying(['SRVING', 'WAIT_COMMENT', 'FINISH'], { by: 'gamer', action: 'uploadProof', when: group => !hasProof(group), cards: ['stdsrv_finish_proof'] }),
  { from: ['SRVING'], by: 'buyer', action: 'finish', to: 'WAIT_COMMENT', money: 'earn', push: { gamer: finished }, cards: ['stdsrv_wait_commit'] },
  { from: ['SRVING'], when: hasProof, after: AUTO_FINISH_TIME, since: ({ order }) => order!.autoFinishFrom!,
    to: 'WAIT_COMMENT', money: 'earn', push: { gamer: finished, buyer: finished }, cards: ['stdsrv_wait_commit'] },
  { from: ['WAIT_COMMENT'], by: 'buyer', action: 'comment', after: AUTO_COMMENT_TIME, since: ({ order }) => order!.finishedAt!, to: 'FINISH', cards: commented },
  { from: ['REFUNDFAIL'], by: 'buyer', action: 'comment', when: ({ order }) => !order?.comment, to: 'REFUNDFAIL', cards: commented },

  // The buyer doesn't respond
  { from: ['SRVING'], by: 'gamer', action: 'report', when: group => !hasProof(group), to: 'asked', push: { buyer: 'action_wait_echo' } },
  { from: ['asked'], by: 'buyer', action: 'echo', to: 'SRVING', cards: ['stdsrv_action_echo'] },
  { from: ['asked'], after: RESPONSE_TIME, to: 'over' },
  { from: ['over'], by: 'gamer', action: 'exit', to: 'over', removesGamer: true },
  { from: ['over'], by: 'buyer', action: 'continue', when: canContinue, to: 'MATCH', ...dismissed },
  { from: ['over'], by: 'buyer', action: 'cancel', to: 'CANCEL', money: 'back', ...dismissed },

  // Refunds
  { from: ['SRVING'], by: 'buyer', action: 'cancel', to: 'CANCELING' },
  { from: ['SRVING'], by: 'staff', action: 'ask', to: 'confirm', push: { buyer: 'action_confirm_cancel' } },
  { from: ['confirm'], by: 'buyer', action: 'rejectCancel', after: PROPOSAL_TIME, to: 'SRVING' },
  { from: ['confirm'], by: 'buyer', action: 'cancel', to: 'REFUND', money: 'back' },
  { from: ['WAIT_COMMENT', 'FINISH'], by: 'buyer', action: 'refundAppeal', to: 'REFUNDING', money: 'halt' },
  { from: ['CANCELING', 'REFUNDING'], by: 'staff', action: 'agree', to: 'REFUND', money: 'back' },
  { from: ['CANCELING'], by: 'staff', action: 'refuse', to: 'SRVING' },
  { from: ['REFUNDING'], by: 'staff', action: 'refuse', to: 'REFUNDFAIL', money: 'earn' },
]
