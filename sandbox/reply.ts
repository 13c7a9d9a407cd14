import type { ApiResult } from '../src/api/common'
import type { Gamer } from './world'

/** Throw it anywhere in a handler: the caller gets the envelope with this code and message. */
export class Refusal extends Error {
  constructor(readonly code: string, message: string, readonly data?: unknown) { super(message) }
}

export const ok = <Data>(data?: Data, more: Partial<ApiResult<Data>> = {}): ApiResult<Data> => ({ code: 'succ', message: '', data, ...more })

/** The logged-in gamer, or the refusal that ends a session. */
export function mustLogin(me: Gamer | undefined): Gamer {
  if (!me) throw new Refusal('invalidticket', '请登录')
  return me
}
