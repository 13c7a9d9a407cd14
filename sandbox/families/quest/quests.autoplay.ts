import { STAFF_DELAY, type Player } from '../../autoplay'
import type { Item, Submission } from './records'

/** Files are taken as they are. */
function faultIn({ minNum = 0, options = [] }: Item, { text, chosen }: Submission) {
  if (text && [...text].length < minNum) return `说明不足${minNum}个字，请写得具体一些。`
  const right = options.find(({ isRight }) => isRight)
  if (right && !chosen.includes(right.option)) return '答案不正确，请看清楚题目再选一次。'
  return undefined
}

/** Staff refuse a text that is too short and a wrong answer, and approve everything else. */
const player: Player =
  ({ world: { quests } }) =>
  () =>
    quests.claims.flatMap(({ gamerId, submissions }) =>
      [...submissions]
        .filter(([, { status }]) => status === 'PENDING')
        .map(([itemId, submission]) => ({
          since: submission.sentAt,
          delay: STAFF_DELAY,
          play() {
            const fault = faultIn(quests.mustItem(itemId).item, submission)
            if (fault) quests.reject(gamerId, itemId, fault)
            else quests.approve(gamerId, itemId)
          },
        })),
    )

export default player
