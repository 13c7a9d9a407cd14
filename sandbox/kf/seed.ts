import type { MessageContent } from '../../src/api/chat'
import { face, photo, text } from '../chat/samples/media'
import { butlerAccounts, chatUser, HELP } from '../chat/users'
import { DAY, HOUR, MINUTE } from '../clock'
import type { World } from '../world'
import { handleRating, NEGATIVE_REASONS } from './ratings'
import type { Butler, Session } from './records'
import type { Kf } from './sessions'

/** The gamer who logs in as the first butler. */
export const AGENT_ID = '20017'

const RACING_LESSON = [
  ['海岸赛道总是进不了一分半', '现在最快多少？用的哪辆车？'],
  ['一分三十六，开的是疾风', '这辆车够用了，我们一段一段看。'],
  ['起步就落后半个车身', '第三盏灯亮时再踩油门，有起步加速。'],
  ['第一个弯老是撞墙', '看到蓝色路牌就刹车，从外道切进去。'],
  ['连续的S弯呢？', '别漂移，贴着路肩走直线更快。'],
  ['隧道里看不清路', '在设置里把亮度调高两格，跟着左边的灯带走。'],
  ['发卡弯要拉手刹吗？', '轻点一下就松，车头一转正就给油。'],
  ['氮气什么时候放？', '留到出弯后的长直道，两罐连着放。'],
  ['听说码头有条近路', '在第二排集装箱后面，能省一秒左右。'],
  ['跳台落地总打滑', '起跳前回正方向，空中别碰方向键。'],
  ['轮胎选哪种？', '晴天用软胎，下雨再换雨胎。'],
  ['改装先升什么？', '先升悬挂，再升引擎。'],
  ['手柄会比触屏快吗？', '差别不大，顺手最重要。'],
  ['能看别人怎么跑吗？', '排行榜里点“挑战”，就能跟着幽灵车跑。'],
  ['我去试一圈', '好，跑完把截图发我～'],
] as const

export function createButlers({ games }: World): Butler[] {
  const gameIds = [...games.keys()]
  return [
    { kfId: AGENT_ID, gameIds, capacity: 20, applauseRate: 98 },
    { kfId: '20032', gameIds, capacity: 20, applauseRate: 95 },
    { kfId: '20034', gameIds: gameIds.slice(0, 3), capacity: 1, applauseRate: 99 },
    { kfId: '20035', gameIds: gameIds.slice(0, 6), capacity: 20, applauseRate: 95 },
  ].map((butler, i) => ({ ...butler, ...butlerAccounts[i]!, earlierReceptions: 1260 - 287 * i }))
}

export function seedSessions(world: World, kf: Kf) {
  const { chat, clock } = world
  const [first, , busy, serviceButler] = kf.butlers as [Butler, Butler, Butler, Butler]
  const contentOf = (said: string | MessageContent) => (typeof said === 'string' ? text(said) : said)
  const roomOf = ({ gamerId, butler }: Session) => chat.room(chatUser(gamerId), `C2C${chatUser(butler.proxyId)}`)

  function read(session: Session) {
    for (const message of roomOf(session).messages) chat.markRead(message, chatUser(session.gamerId))
  }
  /** The user writes, having read what came before. */
  function ask(session: Session, said: string | MessageContent) {
    clock.advance(MINUTE)
    read(session)
    kf.receive(session, chat.post(roomOf(session), chatUser(session.gamerId), contentOf(said)))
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
    for (const [question, reply] of RACING_LESSON) {
      ask(session, question)
      answer(session, reply)
    }
    ask(session, photo(23, 1600, 900))
    ask(session, '照你说的跑，还是差两秒')
  })
  consult(40 * MINUTE, '20022', '1001', session => {
    ask(session, '充值的星石一直没到账')
    answer(session, face)
    answer(session, '别着急，把支付时间发我，我来查一下')
    ask(session, '今天中午十二点左右[TUIEmoji_Smile]')
  })
  consult(10 * MINUTE, '20040', '1005', session => ask(session, '换了手机，牧场的存档还能找回来吗？'))
  consult(HOUR, '20039', '1001', session => ask(session, '想问问公会战的报名'), busy)

  function rated(ago: number, gamerId: string, question: string, ratingScore: number, ratingScoreDes: string) {
    consult(ago, gamerId, '1001', session => {
      ask(session, question)
      answer(session, '已经帮你登记，有结果会发到游戏邮箱。')
      read(session)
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

  // The sessions above are not in the order of time, and the agent's row shows the last notice.
  chat.room(chatUser(AGENT_ID), `C2C${HELP}`).messages.sort((a, b) => a.time - b.time)
}
