/** The envelope of every response. */
export interface ApiResult<Data = unknown> {
  /** "succ", else the kind of failure. */
  code: string
  message?: string
  /** Some replies carry their text here. */
  msg?: string
  data?: Data
  pageNum?: number
  pageSize?: number
  total?: number
  /** On page 1: the snapshot that the later pages are read from. */
  requestTicks?: unknown
}

/** What a failed request rejects with: the response body, or a client-side network error. */
export interface ApiError extends Partial<ApiResult> {
  code: string
  httpStatusCode?: number
  error?: unknown
}

/** A server id: compare ids as text. */
export type Id = string | number

/** An amount of coins or yuan, shown as sent. */
export type AmountText = string

/** The input of a paged list. Pages count from 1. */
export interface PageQuery {
  pageNum: number
  pageSize?: number
}
