import type { MessageContent } from '../../src/api/chat'
import { combinedText } from '../world/community/combine'
import { people } from '../world/people'
import { picture } from '../world/random'
import type { Chat } from './index'
import type { Room, Membership } from './rooms'
import { photo } from './samples/media'
import { chatUser, NEWS, NOTICES } from './users'

/** Minutes ago, who, and what. */
type Line = [ago: number, from: string, said: string | MessageContent]

const HOUR = 60
const DAY = 24 * HOUR

/** Seeds the first player's conversations, and what reaches every player. */
export function seedChat(chat: Chat) {
  const [me, sailor, sweet, , north, dumpling, wind, deer] = people.map(({ gamerId }) => chatUser(gamerId)) as [
    string,
    string,
    string,
    string,
    string,
    string,
    string,
    string,
  ]
  const past: { ago: number; say(): void }[] = []
  const read: (() => void)[] = []

  function talk(room: Room, unread: number, lines: Line[]) {
    past.push(
      ...lines.map(([ago, from, said]) => ({
        ago,
        say: () =>
          chat.post(room, from, typeof said === 'string' ? { type: 'TIMTextElem', payload: { text: said } } : said, {
            time: chat.now() - ago * 60,
          }),
      })),
    )
    read.push(() => {
      for (const [userID, membership] of room.memberships) {
        membership.unreadCount = userID === me ? unread : 0
        for (const { from, readers } of room.messages.slice(0, room.messages.length - membership.unreadCount))
          if (from !== userID) readers.add(userID)
      }
    })
  }
  const withMe = (userID: string) => chat.room(me, `C2C${userID}`)
  const memberships = (members: string[], joined: number, more: Record<string, Partial<Membership>> = {}) =>
    Object.fromEntries(members.map(userID => [userID, { joinTime: chat.now() - joined * 60, ...more[userID] }]))

  talk(withMe(sailor), 2, [
    [2 * DAY, me, '在吗？想请你带两把排位'],
    [2 * DAY - 4, sailor, '在的，今晚八点以后都有空'],
    [2 * DAY - 5, me, '好，那就八点半'],
    [DAY, sailor, '昨天那把翻盘我还在回味'],
    [26, sailor, '今晚还打吗？'],
    [25, sailor, '我把辅助位留给你'],
  ])
  talk(withMe(north), 0, [
    [5 * HOUR, north, '你要的皮肤我找到了，就是这件'],
    [5 * HOUR - 1, north, photo(41, 900, 1200)],
    [4 * HOUR, me, '好看！等我攒够币 [TUIEmoji_Heart]'],
    [4 * HOUR - 2, north, '不急，给你留着'],
  ])
  talk(withMe(deer), 0, [
    [3 * DAY, deer, '谢谢你昨天的攻略，终于过关了'],
    [3 * DAY - 10, me, '第三关记得先开左边的门'],
    [3 * DAY - 11, me, '别问我怎么知道的'],
  ])
  talk(withMe(sweet), 1, [[9 * DAY, sweet, '你好，看到你在组队帖里留言，还缺人吗？']])
  talk(withMe(NOTICES), 1, [[6 * DAY, NOTICES, '你的实名认证已通过，可以接单和提现了。']])

  const team = chat.createGroup({
    groupID: 'weekend',
    name: '周末开黑小队',
    avatar: picture('logo', 4, 200, 200),
    isOpen: true,
    members: memberships([me, sailor, dumpling, wind, deer], 30 * DAY, {
      [dumpling]: { nameCard: '队长糯米团子', memberCustomField: [{ key: 'ISMATER', value: 'true' }] },
    }),
  })
  talk(team, 3, [
    [7 * HOUR, dumpling, '周六晚上谁在？'],
    [7 * HOUR - 2, wind, '我在'],
    [6 * HOUR, deer, '算我一个，不过十点要哄娃'],
    [50, dumpling, { type: 'TIMTextElem', payload: { text: '@阿柚 来不来？就差你了', atUserList: [me] } }],
    [48, wind, '不来就抓阄'],
    [47, dumpling, photo(52, 1600, 900)],
  ])

  const everybody = people.map(({ gamerId }) => chatUser(gamerId))
  for (const userID of everybody)
    talk(chat.room(userID, `C2C${NEWS}`), 0, [[4 * DAY, NEWS, '周年庆活动本周五开始，签到七天送限定头像框。']])
  // Enough messages for paging.
  const square = chat.createGroup({
    groupID: 'square',
    name: '破晓先锋交流群',
    avatar: picture('logo', 5, 200, 200),
    isOpen: true,
    members: memberships(everybody, 90 * DAY, { [me]: { messageRemindType: 'AcceptNotNotify' } }),
  })
  const toEverybody: MessageContent = {
    type: 'TIMTextElem',
    payload: { text: '@所有人 周日晚上内战', atUserList: ['ALL'] },
  }
  talk(
    square,
    12,
    Array.from({ length: 140 }, (_, i): Line => [
      2 * DAY - i * 17,
      everybody[1 + ((i * 7) % (everybody.length - 1))]!,
      i === 130 ? toEverybody : combinedText(i * 13).text,
    ]),
  )

  for (const { say } of past.sort((a, b) => b.ago - a.ago)) say()
  for (const settle of read) settle()
}
