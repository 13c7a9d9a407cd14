import type { ApiError } from '@/api/common'

/** The code and message of whatever was thrown. A bug has no code. */
export const readError = (error: unknown): Partial<ApiError> => error ?? {}
