import { bus } from '@/utils/bus'
import { isUnanswered } from '@/utils/network/readError'

/** Requests whose answer was lost, by what they pay for. A new page knows them too. */
const unanswered = new Map<string, number>()
bus.on('session:end', () => unanswered.clear())
let lastId = 0
/** After these ms, the same goods mean another purchase. */
const SAME_PURCHASE = 10 * 60_000

/**
 * Sends something that pays. The server pays once for each `requestId`, so whatever is sent for the same goods after a
 * lost answer repeats its id: if it went through, the server answers with that.
 */
export async function payOnce<Result>(
  goods: string,
  create: (requestId: number) => Promise<Result>,
  ms = SAME_PURCHASE,
) {
  const lost = unanswered.get(goods)
  const requestId = lost && Date.now() - lost < ms ? lost : (lastId = Math.max(Date.now(), lastId + 1))
  unanswered.delete(goods)
  try {
    return await create(requestId)
  } catch (error) {
    if (isUnanswered(error)) unanswered.set(goods, requestId)
    throw error
  }
}
