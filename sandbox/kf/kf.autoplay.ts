import type { Player } from '../autoplay'
import { text } from '../chat/samples/media'
import { SECOND } from '../clock'
import { unreadIn, type Session } from './records'

const DELAY = 2 * SECOND
const THANKS = /谢|好的|解决|没问题|再见/
const ANSWERS: [topic: RegExp, answer: string][] = [
  [THANKS, '不客气～方便的话，给这次服务打个分吧'],
  [/充值|到账|退款/, '别着急，把支付时间和金额发我，我马上帮你核对。'],
  [/礼包|兑换|活动/, '活动和礼包都在游戏页的资讯里，领不到的话告诉我区服和角色名～'],
  [/账号|登录|存档/, '请告诉我区服和角色名，我来帮你查。密码和验证码不要发给任何人哦。'],
]

/** A butler answers what the user wrote last, and after a word of thanks invites a rating. */
const player: Player = ({ world: { kf } }) => {
  function answer(session: Session, question: string) {
    kf.readAll(session)
    kf.send(session, text(ANSWERS.find(([topic]) => topic.test(question))?.[1] ?? '收到，我已经记下了，这就帮你看看～'))
    if (THANKS.test(question) && !session.rating) kf.inviteRating(session)
  }

  return () =>
    kf
      .where(({ isOpen }) => isOpen)
      .flatMap(session => {
        // A rating or a tip has a content of its own, and needs no answer.
        const last = unreadIn(session).findLast(({ content, message }) => !content && !message.isRevoked)
        if (!last) return []
        const { type, payload } = last.message.content
        const play = () => answer(session, type === 'TIMTextElem' ? payload.text : '')
        return { gamerId: session.butler.kfId, since: last.at, delay: DELAY, play }
      })
}

export default player
