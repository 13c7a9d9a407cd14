import type { ServiceNotify } from '../../src/api/inbox'
import { text } from '../chat/samples/media'
import { chatUser, gamerIdOf, NOTICES } from '../chat/users'
import { DAY, HOUR, MINUTE } from '../clock'
import type { World } from '../world'
import { defineArea } from '../world/area'
import { people } from '../world/people'
import { picture } from '../world/random'

type Draft = Omit<ServiceNotify, 'notifyId' | 'notifyDt' | 'isNotify'>
export type Notification = Draft & { notifyId: string; time: number; isNotify: boolean }

/** What the system has told each gamer. */
function createNotifications({ chat, clock }: World) {
  const startedAt = clock.now()
  const lists = new Map<string, Notification[]>()
  let lastId = 900_000

  /** Areas seed their pasts in any order, and the row shows the latest of them all. */
  function seedRow(gamerId: string, content: string) {
    const room = chat.room(NOTICES, `C2C${chatUser(gamerId)}`)
    if (room.messages.some(({ time }) => time > chat.now())) return
    chat.post(room, NOTICES, text(content))
    room.memberships.get(chatUser(gamerId))!.unreadCount--
  }

  return {
    /** The latest first. */
    of: (gamerId: string) => (lists.get(gamerId) ?? []).toReversed().sort((a, b) => b.time - a.time),

    /** Also moves the row in the message tab. What happened in a seeded past has been read. */
    send(gamerId: string, draft: Draft): Notification {
      const time = clock.now()
      const isPast = time < startedAt
      const notification = { ...draft, notifyId: String(++lastId), time, isNotify: isPast }
      if (!lists.has(gamerId)) lists.set(gamerId, [])
      lists.get(gamerId)!.push(notification)
      if (isPast) seedRow(gamerId, draft.content)
      else chat.sendText({ from: gamerIdOf(NOTICES), to: gamerId }, draft.content)
      return notification
    },
  }
}

/** The first player's unread ones, besides those that orders and groups send. */
// prettier-ignore
const samples: [ago: number, draft: Draft][] = [
  [MINUTE, { notifyType: 'wallet', title: '钱包提醒', content: '本月账单已生成，点击查看收支明细。', url: '/pagesWallet/detailedView?type=bill' }],
  [5 * HOUR, { notifyType: 'quest', title: '新任务上线', content: '本周的游戏任务已更新，完成即可领取奖励。', customLogoUrl: picture('icon', 24, 200, 200), url: '/pagesTask/index' }],
  [DAY + HOUR, { notifyType: 'qvp', title: 'vazUZE招募', content: '解锁vazUZE身份，享受平台派单与专属标识。', url: '/pagesContract/index' }],
  [6 * DAY, { notifyType: 'wallet', title: '实名认证', content: '你的实名认证已通过，可以接单和提现了。', customLogoUrl: `/res/${picture('icon', 25, 200, 200)}` }],
  [9 * DAY, { notifyType: 'club', title: '俱乐部动态', content: '你关注的俱乐部发布了新的宣言。', customLogoUrl: picture('logo', 8, 200, 200) }],
]

declare module '../world/area' {
  interface Areas {
    notifications: ReturnType<typeof createNotifications>
  }
}

export default defineArea('notifications', world => {
  const notifications = createNotifications(world)
  for (const [ago, draft] of samples)
    world.clock.past(ago, () => (notifications.send(people[0]!.gamerId, draft).isNotify = false))
  return notifications
})
