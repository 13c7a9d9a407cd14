import { chatUser } from '../../chat/users'
import { Refusal } from '../../reply'
import type { World } from '../../world'
import type { Product } from '../catalogue'
import { acceptanceOf, hasOrder, sideOf, type Group, type Side } from './records'
import { states } from './states'

const titles: Record<Side, string> = { buyer: '客户', gamer: 'vez', staff: '客服' }
const WELCOME = '请在群内沟通服务内容，不要私下交易或透露账号密码'

/** The service groups and their members, kept in step with the chat. */
export function createGroups({ chat, clock, gamers }: World) {
  const groups = new Map<string, Group>()
  let acceptanceCount = 0

  const all = () => [...groups.values()]
  const nameCardOf = (gamerId: string, side: Side) => `${titles[side]}-${gamers.get(gamerId)!.nickName}`
  const addMember = (group: Group, gamerId: string, side: Side) =>
    chat.addMember(group.imGroupId, chatUser(gamerId), { nameCard: nameCardOf(gamerId, side) })

  /** Notifies the members' apps that the group's data has changed. */
  function publish(group: Group) {
    const { text, isMute = false } = states[group.state]
    group.mark = Math.max(group.mark + 1, clock.now())
    chat.muteGroup(group.imGroupId, isMute)
    chat.changeGroup(group.imGroupId, {
      groupCustomField: [
        { key: 'biz_lastupdate', value: String(group.mark) },
        { key: 'biz_status', value: text },
      ],
    })
  }

  /** A gamer who is in a group with an order has accepted it. */
  function accept({ order, gamer }: Group) {
    if (!order || !gamer) return
    const orderAcceptId = String(3_200_001 + acceptanceCount++)
    order.acceptances.unshift({ orderAcceptId, gamerId: gamer.gamerId, createdAt: clock.now() })
  }

  return {
    all,
    /** The consultations and orders that have not ended. */
    unmuted: () => all().filter(({ state }) => !states[state].isMute),
    get: (imGroupId: string) => groups.get(imGroupId),
    /** Newest order first. */
    withOrders: () =>
      all()
        .filter(hasOrder)
        .reverse()
        .sort((a, b) => b.order.createdAt - a.order.createdAt),
    /** The group and the caller's side in it, or the refusal on which an app leaves the chat. */
    enter(imGroupId: string, gamerId: string) {
      const group = groups.get(imGroupId)
      const side = group && sideOf(group, gamerId)
      if (!group || !side) throw new Refusal('stdsrv.im.deleted', `服务已结束，你已不在该群聊中|${imGroupId}`)
      return { group, side }
    },
    publish,
    accept,

    create(buyerId: string, product: Product): Group {
      const consultingId = String(70_001 + groups.size)
      const imGroupId = `sg_stdsrv_${consultingId}`
      const group: Group = {
        imGroupId,
        consultingId,
        state: 'alone',
        enteredAt: clock.now(),
        mark: 0,
        product,
        buyerId,
        hasBuyerWritten: false,
        removedGamerIds: [],
        replacedAt: [],
        roles: {},
        notes: [],
      }
      groups.set(imGroupId, group)
      chat.createGroup({
        groupID: imGroupId,
        name: product.name,
        avatar: product.faceImg,
        isManaged: true,
        members: {},
      })
      publish(group)
      addMember(group, buyerId, 'buyer')
      chat.sendCard({ groupID: imGroupId }, { businessID: 'system_center_tips_msg', content: WELCOME }, WELCOME)
      return group
    },
    addGamer(group: Group, gamerId: string) {
      group.gamer = { gamerId, since: clock.now() }
      accept(group)
      addMember(group, gamerId, 'gamer')
    },
    removeGamer(group: Group) {
      if (!group.gamer) return
      const acceptance = acceptanceOf(group)
      if (acceptance) acceptance.removedAt = clock.now()
      chat.removeMember(group.imGroupId, chatUser(group.gamer.gamerId))
      group.removedGamerIds.push(group.gamer.gamerId)
      group.gamer = undefined
    },
    /** After a change of nickname. */
    renewNameCards(gamerId: string) {
      for (const group of all()) {
        const side = sideOf(group, gamerId)
        if (!side) continue // also for a dissolved group, which the chat no longer knows
        const membership = chat.group(group.imGroupId).memberships.get(chatUser(gamerId))
        if (membership) membership.nameCard = nameCardOf(gamerId, side)
      }
    },
    addAgent(group: Group, agentId: string) {
      group.agentId = agentId
      addMember(group, agentId, 'staff')
    },
  }
}
export type Groups = ReturnType<typeof createGroups>
