import { isUnanswered } from '@/utils/network/readError'

/** The server pays once for each `requestId`, so the retry of an unanswered request for the same goods repeats its id. */
export function createRequestIds() {
  const unanswered = new Map<string, number>()
  let lastId = 0

  return async function send<Result>(goods: string, create: (requestId: number) => Promise<Result>) {
    const requestId = unanswered.get(goods) ?? (lastId = Math.max(Date.now(), lastId + 1))
    unanswered.delete(goods)
    try {
      return await create(requestId)
    } catch (error) {
      if (isUnanswered(error)) unanswered.set(goods, requestId)
      throw error
    }
  }
}
