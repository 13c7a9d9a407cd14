import type { C2cOrder, C2cOrderStatus } from '@/api/c2cOrder'

const STATUS_COLORS: Partial<Record<C2cOrderStatus, string>> = {
  MATCH: 'accent',
  SERVICE: 'accent',
  COMPLETE: 'accent',
  FINISH: 'text-secondary',
  REFUND: 'text-secondary',
  CANCEL: 'text-secondary',
  REFUND_APPLY: 'danger',
}
export const statusColor = (status: C2cOrderStatus) => `var(--color-${STATUS_COLORS[status] ?? 'text'})`

/** The seller or customer service has yet to decide on a refund. */
export const isRefunding = ({ refundStatus }: Pick<C2cOrder, 'refundStatus'>) =>
  refundStatus === 'PENDING_REFUND' || refundStatus === 'APPEAL'

/** The seconds left to accept an order, or 0. */
export const acceptSeconds = ({ status, countDownInfo }: Pick<C2cOrder, 'status' | 'countDownInfo'>): number =>
  (status === 'MATCH' && Object.values(countDownInfo ?? {}).find(seconds => seconds > 0)) || 0

interface StatusNote {
  heading: string
  before: string
  /** The countdown between the two texts. Absent if the note names none. */
  seconds?: number
  after: string
}

/** Splits "heading\n…{appealDdl}…" at its line break and its placeholder. */
export function readNote({ note, countDownInfo }: Pick<C2cOrder, 'note' | 'countDownInfo'>): StatusNote {
  const [first = '', second] = (note ?? '').split('\n')
  const [heading, text] = second === undefined ? ['', first] : [first, second]
  const placeholder = /\{([^{}]*)\}/.exec(text)
  if (!placeholder) return { heading, before: text, after: '' }

  const seconds = Object.entries(countDownInfo ?? {}).find(([key]) => key === `${placeholder[1]}Seconds`)?.[1]
  // The words around a deadline that has passed would no longer be true.
  if (!(seconds > 0)) return { heading, before: '', seconds: 0, after: '' }
  const { index } = placeholder
  return { heading, before: text.slice(0, index), seconds, after: text.slice(index + placeholder[0].length) }
}

/** The buyer for the seller, and the seller for the buyer. */
export const otherParty = (order: C2cOrder, isQvp: boolean) =>
  isQvp
    ? {
        gamerId: order.customezAvuzeId,
        avatar: order.customerAvatar,
        nickName: order.customerNickName,
        code: order.customerCode,
      }
    : { gamerId: order.qvpGamerId, avatar: order.qvpAvatar, nickName: order.qvpNickName, code: order.qvpCode }
