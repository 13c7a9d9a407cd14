import type { Id } from '@/api/common'

/** The server sends an id as a number or as text, and a query always as text. A missing id equals none. */
export const sameId = (one: Id | null | undefined, other: Id | null | undefined) =>
  one !== undefined && one !== null && String(one) === String(other)
