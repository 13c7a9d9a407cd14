import type { MessageContent } from '../../../src/api/chat'
import type { CustomMessageData } from '../../../src/api/chatCards'
import { DAY } from '../../clock'
import { formatDate } from '../../dates'
import { c2cSku } from '../../families/catalogue/rows'
import { invitationCard } from '../../families/community/invitationCard'
import { cast } from '../../market/catalogue/seeds/cast'
import type { World } from '../../world'
import type { Gamer } from '../../world/people'
import { picture } from '../../world/random'
import { chatUser } from '../users'

// The cards that no order sends. Those of orders are in the chats of the first player's past trades.

/** `flow` is as the first player sees it. */
export type Line = [
  flow: 'in' | 'out',
  said: MessageContent | CustomMessageData,
  description?: string,
  extension?: string,
]

const LINK = 'https://example.com/help'

export function serviceCards(world: World): Line[] {
  const sku = c2cSku(world, world.catalogue.sellers.get(cast.seller)!.skus[0]!, undefined)
  const desc = '角色:柚子不加冰,区服:华东一区'
  return [
    ['in', { businessID: 'c2c_sku_info', ...sku }, `${sku.productName}-${sku.name}`],
    ['out', { businessID: 'game_account', characterName: '柚子不加冰', serverName: '华东一区', desc }, desc],
    ['in', { businessID: 'rights_remind_msg', text: '请在平台内交易，私下转账不受保障' }, '[权益提醒]'],
    ['in', { businessID: 'customized_member_card_helper' }],
  ]
}

const consultation = {
  title: '你想了解什么？',
  hyperlinks_text: { key: '帮助中心', value: LINK },
  item: [
    { key: '怎么报名线下赛', value: LINK },
    { key: '其他问题请直接留言', value: '' },
  ],
  description: '通常几分钟内回复',
}
const ticket = { title: '线下赛门票', description: '周六 19:00，含饮品一份', price: '¥30', link: LINK }

export const linkCards: Line[] = [
  ['in', { businessID: 'consultion' }, consultation.title, JSON.stringify(consultation)],
  ['in', { businessID: 'order', ...ticket, imageUrl: picture('scene', 5, 200, 200) }, ticket.title],
  ['in', { businessID: 'text_link', text: '比赛规则更新了', link: LINK }, '比赛规则更新了'],
  [
    'out',
    { businessID: 'evaluation', version: 1, score: 4, comment: '讲得很清楚' },
    '对本次的服务评价',
    '对本次的服务评价',
  ],
]

/** To a group that the player is in, to one that needs an application, and from a group's leader. */
export function invitations({ chat, clock, groupInvites }: World, me: Gamer, friend: Gamer): Line[] {
  const members = { [chatUser(friend.gamerId)]: {} }
  chat.createGroup({ groupID: 'masters', name: '高手进阶群', avatar: picture('logo', 6, 200, 200), members })
  chat.createGroup({ groupID: 'rookies', name: '萌新互助群', avatar: picture('logo', 7, 200, 200), members })

  function invite(flow: Line[0], groupId: string, groupInviteRecordId = '', activity = ''): Line {
    const { name: content, avatar: logo } = chat.group(groupId).group!
    const createDtStr = formatDate(clock.now() - 30 * DAY)
    const group = { groupId, imRoomId: groupId, logo, content, activity, createDtStr }
    const isGroupLeaderInvite = !!groupInviteRecordId
    return [
      flow,
      { businessID: 'invite_join_group_msg', ...group, isGroupLeaderInvite, groupInviteRecordId },
      '[群聊邀请]',
    ]
  }
  return [
    invite('out', 'weekend'),
    invite('in', 'square', '', '今日很活跃'),
    invite('in', 'masters'),
    invite('in', 'rookies', groupInvites.invite('rookies', me.gamerId), '群主邀请'),
  ]
}

export function notices(world: World): Line[] {
  const { clock, community } = world
  const post = [...community.posts.values()].find(
    ({ question }) => question?.bounty.amount && !question.adopted && question.deadline > clock.now(),
  )
  const weeklyDt = formatDate(clock.now() - 3 * DAY)
  const lines: Line[] = [
    [
      'in',
      { businessID: 'common_message', title: '维护通知', content: '周四 02:00 至 04:00 维护，期间无法下单。' },
      '维护通知',
    ],
    [
      'in',
      {
        businessID: 'common_message',
        avatar: picture('icon', 21, 200, 200),
        title: '新版本上线',
        content: '看看这次更新了什么',
        url: '/pagesMy/about',
      },
      '新版本上线',
    ],
    [
      'in',
      { businessID: 'customized_weekly_push', weeklyId: 1, weeklyDt, title: '本周指南：新赛季上分英雄推荐' },
      '[每周指南]',
    ],
  ]
  return post ? [...lines, ['in', invitationCard(world, post), '[邀请回答]']] : lines
}
