import type { ApiError, ApiResult, ServerCode, ServerCodePart } from '@/api/common'

/** The codes of failures on this side. */
type OwnCode = 'device_no_network' | 'server_no_response' | 'http_status_not_ok' | 'bad_address' | 'other_login'

/** The code and message of whatever was thrown. A bug has no code. */
export const readError = (error: unknown): Partial<ApiError> & { code?: ServerCode | OwnCode } => error ?? {}

export const hasCodePart = (error: unknown, part: ServerCodePart) => !!readError(error).code?.includes(part)

export const isOffline = (error: unknown) => readError(error).code === 'device_no_network'

/**
 * In place of every answer, good or bad, that comes after a login or logout: what one user asked must not be shown to the
 * next, nor stored for them.
 */
export const OTHER_LOGIN: ApiError & { code: OwnCode } = { code: 'other_login', message: '' }
export const isFromOtherLogin = (error: unknown) => error === OTHER_LOGIN

const UNANSWERED: unknown[] = ['device_no_network', 'server_no_response', 'http_status_not_ok']

/** The server may or may not have acted on the request. */
export const isUnanswered = (error: unknown) => UNANSWERED.includes(readError(error).code)

/** The server turned the request down, so a retry would get the same response. Its own errors don't count. */
export function isRefusal(error: unknown) {
  const { code } = readError(error)
  return (
    !!code && typeof code === 'string' && !isUnanswered(error) && !isFromOtherLogin(error) && !code.startsWith('error')
  )
}

/**
 * The server says that the record does not exist, so a retry is useless. `bad_address`: an id that can't even be part of
 * a path names none either.
 */
export const isNotFound = (error: unknown) =>
  /not_found$|gameNotFound$|^bad_address$/i.test(readError(error).code ?? '')

/** Catches the failure of a deletion that finds nothing left: an earlier one succeeded, although its answer was lost. */
export function acceptNotFound(error: unknown): ApiResult {
  if (!/not_?found$/i.test(readError(error).code ?? '')) throw error
  return { code: 'succ' }
}
