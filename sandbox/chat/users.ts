import type { ChatUser } from '../../src/api/chat'
import type { World } from '../world'
import { picture } from '../world/random'

const PREFIX = 'ZAVADIZA'

/** A gamer's chat user id. */
export const chatUser = (gamerId: string) => PREFIX + gamerId
/** The reverse; empty for an id of another form. */
export const gamerIdOf = (userID: string) => (userID.startsWith(PREFIX) ? userID.slice(PREFIX.length) : '')

/** Sends messages for the app itself, not for display. */
export const SYSTEM = 'sys_notify'
export const NOTICES = chatUser('00003')
export const NEWS = chatUser('00004')
/** Tells agents of news in their sessions. Its row opens the agent's session list, so it writes to nobody else. */
export const HELP = chatUser('00201')
/** The account that stands for the first customer-service agent. */
export const BUTLER_ID = '00301'

/** The accounts that stand for the agents. */
export const butlerAccounts = [
  { proxyId: BUTLER_ID, name: '管家小满' },
  { proxyId: '00302', name: '管家阿树' },
  { proxyId: '00303', name: '管家星星' },
  { proxyId: '00304', name: '管家团团' },
].map((account, i) => ({ ...account, avatar: picture('avatar', 31 + i, 200, 200) }))

/** Chat users that are not gamers. */
export const systemUsers: ChatUser[] = [
  { userID: SYSTEM, nick: '系统消息', avatar: '' },
  { userID: NOTICES, nick: '系统通知', avatar: 'gen/icon/20_w200_h200.svg' },
  { userID: NEWS, nick: '官方公告', avatar: 'gen/icon/21_w200_h200.svg' },
  { userID: HELP, nick: '官方客服', avatar: 'gen/icon/22_w200_h200.svg' },
  ...butlerAccounts.map(({ proxyId, name, avatar }) => ({ userID: chatUser(proxyId), nick: name, avatar })),
]

export const createUsers =
  (world: World) =>
  (userID: string): ChatUser | undefined => {
    const gamer = world.gamers.get(gamerIdOf(userID))
    return gamer
      ? { userID, nick: gamer.nickName, avatar: gamer.avatar }
      : systemUsers.find(user => user.userID === userID)
  }
