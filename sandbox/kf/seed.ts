import type { MessageContent } from '../../src/api/chat'
import { face, photo, text } from '../chat/samples/media'
import { BUTLER_ID, chatUser } from '../chat/users'
import { DAY, HOUR, MINUTE } from '../clock'
import type { World } from '../world'
import { picture } from '../world/random'
import { handleRating, NEGATIVE_REASONS } from './ratings'
import type { Butler, Session } from './records'
import type { Kf } from './sessions'

/** The gamer who logs in as the first butler. */
export const AGENT_ID = '20017'

export function createButlers({ games }: World): Butler[] {
  const gameIds = [...games.keys()]
  return [
    { kfId: AGENT_ID, proxyId: BUTLER_ID, name: '管家小满', gameIds, capacity: 20, applauseRate: 98 },
    { kfId: '20032', proxyId: '00302', name: '管家阿树', gameIds, capacity: 20, applauseRate: 95 },
    { kfId: '20034', proxyId: '00303', name: '管家星星', gameIds: gameIds.slice(0, 3), capacity: 1, applauseRate: 99 },
    { kfId: '20035', proxyId: '00304', name: '管家团团', gameIds: gameIds.slice(0, 6), capacity: 20, applauseRate: 95 },
  ].map((butler, i) => ({ ...butler, earlierReceptions: 1260 - 287 * i, avatar: picture('avatar', 31 + i, 200, 200) }))
}

export function seedSessions(world: World, kf: Kf) {
  const { chat, clock } = world
  const [first, , busy, serviceButler] = kf.butlers as [Butler, Butler, Butler, Butler]
  const contentOf = (said: string | MessageContent) => (typeof said === 'string' ? text(said) : said)
  const roomOf = ({ gamerId, butler }: Session) => chat.room(chatUser(gamerId), `C2C${chatUser(butler.proxyId)}`)

  /** The user writes, having read what came before. */
  function ask(session: Session, said: string | MessageContent) {
    const [room, userID] = [roomOf(session), chatUser(session.gamerId)]
    clock.advance(MINUTE)
    for (const message of room.messages) chat.markRead(message, userID)
    kf.receive(session, chat.post(room, userID, contentOf(said)))
  }
  function answer(session: Session, said: string | MessageContent) {
    clock.advance(MINUTE)
    kf.readAll(session)
    kf.send(session, contentOf(said))
  }
  function consult(ago: number, gamerId: string, gameId: string, story: (session: Session) => void, butler = first) {
    clock.past(ago, () => {
      const session = kf.start(gamerId, butler, gameId)
      story(session)
      chat.clearUnread(roomOf(session))
      if (!session.isOpen) kf.readAll(session)
    })
  }

  consult(4 * DAY, '20001', '1002', session => {
    ask(session, '周年礼包的兑换码提示已过期，还能补吗？')
    answer(session, '可以的，已经补发到游戏邮箱，记得七天内领取～')
    ask(session, '收到了，谢谢[TUIEmoji_Smile]')
    kf.inviteRating(session)
    kf.rate(session, { ratingScore: 10, ratingScoreDes: '回复很快，一下就解决了', negativeRatingReason: '' })
    kf.announceTip(session, '5')
    kf.stop(session)
  })
  // The first player has not seen this invitation yet.
  clock.past(DAY, () => {
    const session = kf.start('20001', first, '1001')
    ask(session, '新版本的远航活动什么时候开？')
    answer(session, '本周五上午十点开放，持续两周。')
    chat.clearUnread(roomOf(session))
    kf.inviteRating(session)
  })
  // More than one page of history.
  consult(5 * HOUR, '20021', '1003', session => {
    for (let bend = 1; bend <= 15; bend++) {
      ask(session, `第${bend}个弯道怎么过？`)
      answer(session, `第${bend}个弯道提前${10 + bend}米入弯，出弯再加速。`)
    }
    ask(session, photo(73, 1600, 900))
    ask(session, '照你说的跑，还是差两秒')
  })
  consult(40 * MINUTE, '20022', '1001', session => {
    ask(session, '充值的星石一直没到账')
    answer(session, '别着急，把支付时间发我，我来查一下')
    answer(session, face)
    ask(session, '今天中午十二点左右[TUIEmoji_Smile]')
  })
  consult(10 * MINUTE, '20040', '1005', session => ask(session, '换了手机，牧场的存档还能找回来吗？'))
  consult(HOUR, '20039', '1001', session => ask(session, '想问问公会战的报名'), busy)

  function rated(ago: number, gamerId: string, question: string, ratingScore: number, ratingScoreDes: string) {
    consult(ago, gamerId, '1001', session => {
      ask(session, question)
      answer(session, '已经帮你登记，有结果会发到游戏邮箱。')
      kf.rate(session, {
        ratingScore,
        ratingScoreDes,
        negativeRatingReason: ratingScore < 6 ? NEGATIVE_REASONS[1] : '',
      })
      kf.stop(session)
      if (ratingScore === 2) handleRating(world, session, '丢失的道具已补发到游戏邮箱，我们也对管家进行了再次培训。')
    })
  }
  // One negative rating that staff have handled and one that waits. This player has used up today's consultations.
  rated(9 * HOUR, '20038', '更新后仓库里少了一件道具', 2, '问了半天，道具还是没找回来')
  rated(6 * HOUR, '20038', '排位分一直没有结算', 4, '只让我等消息')
  rated(3 * HOUR, '20038', '想改一下角色名', 8, '这次很顺利')

  // This agent is a service butler too, and can write an order for the user.
  consult(20 * MINUTE, '20023', '1001', session => ask(session, '周末想找人带副本，能安排吗？'), serviceButler)
}
