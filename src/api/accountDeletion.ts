import type { TypedCode } from './login'

/** Orders that keep an account from being deleted. */
export interface DeletionObstacles {
  existsInProgressRefundOrder: boolean
  existsInProgressSkillsrvOrder: boolean
}

export interface AccountDeletionApi {
  'POST /accountCancellation/checkCancellationQuals': { reply: DeletionObstacles }
  /** Replies with the message's token. */
  'GET /accountCancellation/sendCancellationSms': { input: { tel: string }; reply: string }
  'POST /accountCancellation/checkCancellationSms': { input: TypedCode }
  /** Deletes the account, for some minutes after a checked code. */
  'POST /accountCancellation/cancellation': {}
}

declare module './contract' {
  interface Endpoints extends AccountDeletionApi {}
}
