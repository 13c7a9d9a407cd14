/*
 * Checks whether the buyer may have another gamer and records the replacement. checkReplacement
 * opens the group for the action, applies the limit and then asks dispatch for a next gamer; both
 * operations run it themselves before replace makes the move. The two kinds share replacedAt, so
 * they count towards the same limit.
 */
import { Refusal } from '../../reply'
import type { World } from '../../world'
import { stateChanged, type Engine } from './engine'
import type { Group } from './records'
import { MAX_REPLACEMENTS, REPLACEMENT_COOLDOWN } from './rules'

type Kind = 'changeQvp' | 'serviceAppeal'

/** The buyer asks for another gamer: before the service starts (`changeQvp`) or during it (`serviceAppeal`). */
export function createReplacement({ clock }: World, { life, dispatch, open }: Engine) {
  // A replacement at 12:00:00 keeps changeGamer closed until 12:01:00; without one the minute
  // counts from time 0.
  const cooldownOf = ({ replacedAt }: Group) => clock.secondsUntil((replacedAt.at(-1) ?? 0) + REPLACEMENT_COOLDOWN)

  /** Each refusal's code determines which option the app offers. */
  function checkReplacement(imGroupId: string, buyerId: string, kind: Kind): Group {
    const group = open(imGroupId, buyerId, kind)
    const isAppeal = kind === 'serviceAppeal'
    // Comes before the search for a gamer: after two replacements a free gamer makes no
    // difference.
    if (group.replacedAt.length >= MAX_REPLACEMENTS) {
      if (group.agentCalledAt)
        throw new Refusal('stdsrv.change_gamer.kf_called', '已为你呼叫客服，请在群内等待客服处理')
      const code = isAppeal ? 'stdsrv.service_appeal.call_kf' : 'stdsrv.change_gamer.limit_exceeded'
      throw new Refusal(code, '替换次数已用完，如仍不满意，可申请客服介入')
    }
    if (dispatch.nextGamer(group)) return group
    if (!group.order)
      throw new Refusal('stdsrv.change_gamer.can_wait_close', '暂时没有其他空闲的vez，你可以继续等待或结束咨询')
    const code = isAppeal ? 'stdsrv.service_appeal.can_cancel' : 'stdsrv.change_gamer.can_cancel'
    throw new Refusal(code, '暂时没有其他空闲的vez，你可以申请取消订单')
  }

  const replace = (group: Group, kind: Kind, notes: string[] = []) =>
    life.move(group, 'buyer', kind, () => {
      group.replacedAt.push(clock.now())
      group.notes.push(...notes)
    })

  return {
    checkReplacement,
    cooldownOf,
    changeGamer(imGroupId: string, buyerId: string, gamerIds: string[], reason: string) {
      const group = checkReplacement(imGroupId, buyerId, 'changeQvp')
      if (cooldownOf(group)) throw new Refusal('stdsrv.change_gamer.cooldown', '替换太频繁了，请稍后再试')
      // The buyer must name the gamer who is here now, or a late request would replace the
      // successor.
      if (!gamerIds.includes(group.gamer!.gamerId)) throw stateChanged()
      replace(group, 'changeQvp', [reason].filter(Boolean))
    },
    appealService: (imGroupId: string, buyerId: string) =>
      replace(checkReplacement(imGroupId, buyerId, 'serviceAppeal'), 'serviceAppeal'),
  }
}
