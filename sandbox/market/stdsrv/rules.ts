import { DAY, MINUTE, SECOND } from '../../clock'
import { acceptanceOf, type Group, type Order } from './records'

export const MATCH_DELAY = 2 * SECOND
/** A consultation gets a gamer only so long after its buyer's last heartbeat. */
const HEARTBEAT_TIME = 30 * SECOND
/** A consultation freezes after so much silence, and is gone as much later. */
export const IDLE_TIME = 5 * MINUTE
/** How long the service must have run before the gamer can report the buyer, and how long the buyer has to respond. */
export const REPORT_DELAY = 5 * MINUTE
export const RESPONSE_TIME = MINUTE
/** How long the buyer can refuse a refund that staff propose. */
export const CONFIRM_TIME = 2 * MINUTE
/** A proposal that the buyer doesn't answer lapses, or the gamer would be bound to it for ever. */
export const PROPOSAL_TIME = DAY
export const AUTO_FINISH_TIME = 10 * MINUTE
export const AUTO_COMMENT_TIME = 3 * DAY
/** No longer than the settlement takes, so that the money is still held. */
const APPEAL_TIME = 3 * DAY
export const MAX_REPLACEMENTS = 2
export const REPLACEMENT_COOLDOWN = MINUTE
/** So many late cancellations in a day bar the buyer from ordering for a while. */
export const MAX_LATE_CANCELS = 3
export const RESTRICTION_TIME = 10 * MINUTE

export const hasProof = (group: Group) => !!acceptanceOf(group)?.proof

/** The buyer may go on with another gamer after the first timeout. */
export const canContinue = ({ order, product }: Group) => order?.timeouts === 1 && product.bizType !== 'P2PS'

export const isBuyerPresent = ({ lastHeartbeatAt = -Infinity }: Group, now: number) =>
  now <= lastHeartbeatAt + HEARTBEAT_TIME

export const appealDeadlineOf = ({ finishedAt = -Infinity }: Order) => finishedAt + APPEAL_TIME
