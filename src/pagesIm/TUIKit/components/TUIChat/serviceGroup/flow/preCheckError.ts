import type { ServerCode } from '@/api/common'
import { readError } from '@/utils/network/readError'

const KINDS = {
  'stdsrv.change_gamer.can_wait_close': 'can_wait_close',
  'stdsrv.change_gamer.limit_exceeded': 'limit_exceeded',
  'stdsrv.change_gamer.can_cancel': 'can_cancel',
  'stdsrv.change_gamer.kf_called': 'kf_called',
  'stdsrv.service_appeal.can_cancel': 'appeal_can_cancel',
  'stdsrv.service_appeal.call_kf': 'appeal_call_kf',
} as const satisfies Partial<Record<ServerCode, string>>

/** Why the gamer can't be replaced. The kind decides what the customer is offered instead. */
export interface PreCheckError {
  kind: (typeof KINDS)[keyof typeof KINDS]
  message: string
}

export function readPreCheckError(error: unknown): PreCheckError | undefined {
  const { code, message = '' } = readError(error)
  const kind = Object.entries(KINDS).find(([known]) => known === code)?.[1]
  return kind && { kind, message }
}
