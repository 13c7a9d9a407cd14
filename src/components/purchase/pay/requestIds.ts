import { isUnanswered } from '@/utils/network/readError'

/** The server creates one order for each `requestId`, so the retry of an unanswered request repeats its id. */
export function createRequestIds() {
  const unanswered = new Map<string, number>()
  let lastId = 0

  return async function send<Result>(skuId: string, create: (requestId: number) => Promise<Result>) {
    const requestId = unanswered.get(skuId) ?? (lastId = Math.max(Date.now(), lastId + 1))
    unanswered.delete(skuId)
    try {
      return await create(requestId)
    } catch (error) {
      if (isUnanswered(error)) unanswered.set(skuId, requestId)
      throw error
    }
  }
}
