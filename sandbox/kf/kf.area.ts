import type { ImSessionGamerInfo } from '../../src/api/c2cChat'
import { BUTLER_ID } from '../chat/users'
import { DAY } from '../clock'
import type { World } from '../world'
import { defineArea } from '../world/area'
import { people } from '../world/people'
import { picture } from '../world/random'

/** A user's consultation with an agent, who speaks in the chat through the account `proxyId`. */
export interface KfSession {
  sessionId: string
  gamerId: string
  proxyId: string
  isOpen: boolean
}

function createKf({ chat, clock }: World) {
  const agents = new Map([
    [BUTLER_ID, { kfAvatar: picture('avatar', 31, 200, 200), kfNickname: '管家小满', applauseRate: 98 }],
  ])
  const first: KfSession = { sessionId: 'kf1001', gamerId: people[0]!.gamerId, proxyId: BUTLER_ID, isOpen: true }
  const sessions = new Map([[first.sessionId, first]])
  clock.past(DAY, () =>
    chat.sendText({ from: first.proxyId, to: first.gamerId }, '你好，我是你的游戏管家小满，有什么可以帮你？'),
  )

  return {
    sessions,
    /** The agent behind a customer-service partner; undefined for any other partner. */
    chatInfo(gamerId: string, proxyId: string): Pick<ImSessionGamerInfo, 'accountType' | 'kfSessionId' | 'kfInfo'> {
      const kfInfo = agents.get(proxyId)
      if (!kfInfo) return {}
      const open = [...sessions.values()].find(one => one.isOpen && one.gamerId === gamerId && one.proxyId === proxyId)
      return { accountType: 'kfproxy_for_user', ...(open && { kfSessionId: open.sessionId, kfInfo }) }
    },
  }
}

declare module '../world/area' {
  interface Areas {
    kf: ReturnType<typeof createKf>
  }
}

export default defineArea('kf', createKf)
