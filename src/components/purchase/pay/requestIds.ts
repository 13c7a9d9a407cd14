import { bus } from '@/utils/bus'
import { isUnanswered } from '@/utils/network/readError'

/** Requests whose answer was lost, by what they pay for. A new page knows them too. */
const unanswered = new Map<string, number>()
bus.on('session:end', () => unanswered.clear())
let lastId = 0

/**
 * Sends something that pays. The server pays once for each `requestId`, so whatever is sent for the same goods after a
 * lost answer repeats its id: if it went through, the server answers with that.
 */
export async function payOnce<Result>(goods: string, create: (requestId: number) => Promise<Result>) {
  const requestId = unanswered.get(goods) ?? (lastId = Math.max(Date.now(), lastId + 1))
  unanswered.delete(goods)
  try {
    return await create(requestId)
  } catch (error) {
    if (isUnanswered(error)) unanswered.set(goods, requestId)
    throw error
  }
}
