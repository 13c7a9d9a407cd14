import { isUnanswered } from '@/utils/network/readError'

/** How long after a lost response reopening the sheet still counts as a retry. */
const RETRY_WINDOW = 5 * 60_000

/** The server creates one order for each `requestId`, so the retry of an unanswered request repeats its id. */
export function createRequestIds() {
  const unanswered = new Map<string, number>()
  let lastId = 0

  async function send<Result>(skuId: string, create: (requestId: number) => Promise<Result>) {
    const requestId = unanswered.get(skuId) ?? (lastId = Math.max(Date.now(), lastId + 1))
    unanswered.delete(skuId)
    try {
      return await create(requestId)
    } catch (error) {
      if (isUnanswered(error)) unanswered.set(skuId, requestId)
      throw error
    }
  }

  function dropOld() {
    for (const [skuId, sentAt] of unanswered) if (Date.now() - sentAt > RETRY_WINDOW) unanswered.delete(skuId)
  }

  return { send, dropOld }
}

export type RequestIds = ReturnType<typeof createRequestIds>
