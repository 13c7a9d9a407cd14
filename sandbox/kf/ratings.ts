import type { CommonMessageData } from '../../src/api/chatCards'
import { formatDateTime } from '../dates'
import { limitedText } from '../limits'
import { mustExist, Refusal } from '../reply'
import type { World } from '../world'
import type { Session } from './records'
import type { Kf } from './sessions'

export const SCORE_CAPTIONS = new Map([
  [2, '很不满'],
  [4, '不满'],
  [6, '一般'],
  [8, '满意'],
  [10, '很满意'],
])
export const NEGATIVE_REASONS = ['回复太慢', '问题没解决', '态度不好', '答非所问', '其他原因'] as const
const USUAL_RESULT = '我们已核实本次服务记录，并督促管家改进。很抱歉给你带来了不好的体验。'

export const isNegative = ({ rating }: Session) => !!rating && rating.ratingScore < 6
export const awaitsStaff = (session: Session) => isNegative(session) && !session.handling

/** Staff answer a negative rating. The user gets a card that leads to the answer. */
export function handleRating({ chat, clock }: World, session: Session, result = USUAL_RESULT) {
  if (!awaitsStaff(session)) throw new Refusal('kf.rating.notWaiting', '没有等待处理的差评')
  session.handling = { result, at: clock.now() }
  const card: CommonMessageData = {
    businessID: 'common_message',
    title: '你的反馈已处理',
    content: '点击查看处理结果',
    url: `/pagesIm/message/negativeFeedback?sessionId=${session.sessionId}`,
  }
  chat.sendCard({ from: session.butler.proxyId, to: session.gamerId }, card, card.title)
}

/** `/sandbox/staff/rating/kf1007/handle`, optionally with a `result`. */
export function registerStaff(world: World, { sessions }: Kf) {
  world.staff.register('rating', {
    handle(id, input) {
      const session = mustExist(sessions.get(id), `No session has the id "${id}"`)
      handleRating(world, session, limitedText(input.text('result')) || undefined)
    },
  })
}

const escapeHtml = (text: string) => text.replace(/[&<>]/g, mark => `&#${mark.charCodeAt(0)};`)

export function handlingHtml({ sessionId, butler, rating, handling }: Session): string {
  const paragraphs = (...texts: (string | undefined)[]) =>
    texts.map(text => (text ? `<p>${escapeHtml(text)}</p>` : '')).join('')
  const feedback = paragraphs(
    `咨询单号：${sessionId}（${butler.name}）`,
    rating?.negativeRatingReason,
    rating?.ratingScoreDes,
  )
  const answer = handling
    ? paragraphs(handling.result, formatDateTime(handling.at))
    : paragraphs('我们正在核实，处理完成后会通知你。')
  return `<p><b>你的反馈</b></p>${feedback}<br><p><b>处理结果</b></p>${answer}`
}
