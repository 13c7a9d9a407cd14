import type { StdsrvSessionPush } from '@/api/push'
import { twoDigits } from '@/utils/text'

interface Kind {
  countdown?: (seconds: number) => string
  /** The caption of the button that enters the service group. */
  button?: string
  closable?: boolean
}

const inSeconds = (seconds: number) => `${seconds}s`
const inMinutes = (seconds: number) => `${twoDigits(Math.floor(seconds / 60))}:${twoDigits(seconds % 60)}`

const kinds: Record<string, Kind> = {
  stdsrv_new_order: { countdown: inSeconds, button: '进群' },
  stdsrv_start: { countdown: inSeconds, button: '进群', closable: true },
  stdsrv_qvp_replaced: { countdown: inSeconds, closable: true },
  stdsrv_action_wait_echo: { countdown: seconds => `请在${seconds}s内响应`, button: '确认响应' },
  stdsrv_finish_order_sys_notify: { countdown: inSeconds, button: '进群', closable: true },
  stdsrv_match_qvp_success: { button: '进群', closable: true },
  stdsrv_action_confirm_cancel: { button: '去确认' },
  stdsrv_continue_or_cancel_order_for_abnormal: { countdown: inSeconds, closable: true },
  stdsrv_consult_sleep_kick_qvp: { closable: true },
  c2c_order_top_create: { countdown: inMinutes, closable: true },
  c2c_order_top: { countdown: inSeconds, closable: true },
}

export const hasBanner = ({ businessID }: StdsrvSessionPush) => Object.hasOwn(kinds, businessID)
export const kindOf = ({ businessID }: StdsrvSessionPush): Kind => kinds[businessID] ?? {}

export const isNewC2cOrder = ({ businessID }: StdsrvSessionPush) => businessID === 'c2c_order_top_create'
export const isC2cPush = (push: StdsrvSessionPush) => isNewC2cOrder(push) || push.businessID === 'c2c_order_top'

export const countdownText = (push: StdsrvSessionPush, seconds: number) =>
  (seconds > 0 && kindOf(push).countdown?.(seconds)) || ''
