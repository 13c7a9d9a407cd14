/*
 * Keeps the requests to join groups and carries each from PENDING to a single outcome: passed,
 * rejected or expired. Applying stores the request, starts its deadline and notifies the manager;
 * a decision changes the status and tells the applicant. Callers fetch a request with must, which
 * checks the manager, and hand it to accept or reject. The area also fills itself with a few past
 * requests when created.
 */
import type { GroupJoinApply } from '../../../src/api/group'
import { chatUser } from '../../chat/users'
import { DAY, HOUR, SECOND } from '../../clock'
import { notFound, Refusal } from '../../reply'
import type { World } from '../../world'
import { defineArea } from '../../world/area'
import { people } from '../../world/people'

interface JoinRequest {
  id: string
  groupId: string
  /**
   * Copied when the request is made, so later messages need no lookup of the group.
   */
  groupName: string
  gamerId: string
  /** Who decides. */
  managerId: string
  reason: string
  status: GroupJoinApply['applyStatus']
}

const DECISION_TIME = 7 * DAY

/** Requests to join a group, which its manager decides from a system notification. */
function createJoinRequests({ chat, clock, gamers, notifications }: World) {
  // Requests are never removed, which keeps the ids made from the length unique: 5501, 5502 and so
  // on.
  const all: JoinRequest[] = []

  const isMember = (groupId: string, gamerId: string) => chat.isMember(groupId, chatUser(gamerId))

  function decide(request: JoinRequest, status: 'PASS' | 'REJECT') {
    // Both checks come before the change, so a refused decision leaves the request as it was. A
    // request already decided is reported as such even if the manager has left.
    if (request.status !== 'PENDING') throw new Refusal('group.apply.decided', '该申请已处理或已过期')
    if (!isMember(request.groupId, request.managerId)) throw new Refusal('group.apply.notMember', '你已不在群聊~')
    request.status = status
  }
  const tell = (gamerId: string, content: string, url?: string, customId?: string) =>
    notifications.send(gamerId, { notifyType: 'group', title: '群聊通知', content, url, customId })
  // The default name is looked up only if none is given, so a group that no longer exists can be
  // welcomed to by passing its name. Here customId is the group's id, while in apply it is the
  // request's.
  const welcome = (gamerId: string, groupId: string, groupName = chat.group(groupId).group!.name) =>
    tell(gamerId, `你已加入「${groupName}」，去打个招呼吧。`, 'apply_join_group_pass', groupId)

  function apply(terms: Pick<JoinRequest, 'groupId' | 'gamerId' | 'managerId' | 'reason'>) {
    const groupName = chat.group(terms.groupId).group!.name
    const request: JoinRequest = { ...terms, id: String(5501 + all.length), groupName, status: 'PENDING' }
    all.push(request)
    // The timer is not cancelled by a decision, so it must leave requests that are no longer
    // pending alone.
    clock.after(DECISION_TIME, () => {
      if (request.status === 'PENDING') request.status = 'EXPIRE'
    })
    const { nickName } = gamers.get(terms.gamerId)!
    // The notification is returned so that the seeding below can set its isNotify.
    return tell(terms.managerId, `${nickName} 申请加入「${groupName}」`, 'apply_join_group', request.id)
  }

  const managerId = people[0]!.gamerId
  const seed = (ago: number, applicant: number, reason: string) =>
    clock.past(ago, () => {
      apply({ groupId: 'weekend', gamerId: people[applicant]!.gamerId, managerId, reason }).isNotify = false
    })
  clock.past(40 * DAY, () => welcome(managerId, 'dissolved', '暑期冲分群'))
  clock.past(30 * DAY, () => welcome(managerId, 'weekend'))
  // Eight days is beyond the seven allowed, so this request is expired from the start, while the
  // two after it are still pending.
  seed(8 * DAY, 9, '朋友推荐来的')
  seed(3 * HOUR, 8, '想找人一起打周常')
  // Long enough ago to count as the past, however slow the start.
  seed(30 * SECOND, 4, '主玩辅助，周末全天在线，求带上分')

  return {
    must(id: string, managerId: string): JoinRequest {
      const request = all.find(request => request.id === id)
      // An unknown id and a request that another manager decides get the same reply.
      if (request?.managerId !== managerId) throw notFound('加群申请不存在')
      return request
    },
    accept(request: JoinRequest) {
      decide(request, 'PASS')
      const { groupId, gamerId } = request
      // The applicant may have joined another way. The request still counts as passed, but nobody
      // is added, announced or welcomed twice.
      if (isMember(groupId, gamerId)) return
      chat.addMember(groupId, chatUser(gamerId))
      chat.tip(chat.group(groupId), `${gamers.get(gamerId)!.nickName} 加入群聊`, [chatUser(gamerId)])
      welcome(gamerId, groupId)
    },
    reject(request: JoinRequest) {
      decide(request, 'REJECT')
      tell(request.gamerId, `你加入「${request.groupName}」的申请未通过。`)
    },
  }
}

declare module '../../world/area' {
  interface Areas {
    joinRequests: ReturnType<typeof createJoinRequests>
  }
}

export default defineArea('joinRequests', createJoinRequests)
