import type { Id } from './common'

/** The user's side of a customer-service session. */
export interface KfSessionApi {
  'POST /kf/userside/userStopSession/:sessionId': { input: { sessionId: Id } }
}

declare module './contract' {
  interface Endpoints extends KfSessionApi {}
}
