import type { Input } from '../../input'
import { mustExist } from '../../reply'
import type { World } from '../../world'
import { createEngine, stateChanged } from './engine'
import { createPurchase } from './purchase'
import { hasOrder, sideOf, type Group } from './records'
import { createRefunds } from './refunds'
import { createReplacement } from './replacement'
import { createService } from './service'
import { states } from './states'

/** The customer-service agent who joins groups and answers refunds. */
export const agentOf = ({ gamers }: World) => [...gamers.values()].find(({ isOfficial }) => isOfficial)!

/** Standard-service orders and their service groups. `table.ts` has the life cycle. */
export function createStdsrv(world: World) {
  const engine = createEngine(world)
  const { groups, life, dispatch } = engine
  const refunds = createRefunds(world, engine)

  function join(group: Group) {
    const { gamerId } = agentOf(world)
    if (sideOf(group, gamerId) || states[group.state].isMute) throw stateChanged()
    groups.addAgent(group, gamerId)
    if (life.can(group, 'staff', 'join')) life.move(group, 'staff', 'join')
    else groups.publish(group)
  }

  const mustGroup = (imGroupId: string) => mustExist(groups.get(imGroupId), '服务群不存在')
  const judge = (action: 'ask' | 'agree' | 'refuse', remark: string) => (imGroupId: string, input: Input) =>
    refunds.judge(mustGroup(imGroupId), action, input.text('remark') || remark)
  world.staff.register('stdsrv', {
    join: imGroupId => join(mustGroup(imGroupId)),
    ask: judge('ask', '服务无法继续，客服发起退款'),
    agree: judge('agree', '情况属实，同意退款，V币已退回你的钱包'),
    refuse: judge('refuse', '经核实，vez已按约定提供服务，暂不支持退款'),
  })

  world.catalogue.connect({
    isExclusive: gamerId => groups.unmuted().some(({ order, gamer }) => order && gamer?.gamerId === gamerId),
    onDispatchOpened: dispatch.schedule,
  })

  return {
    groups,
    dispatch,
    can: life.can,
    ...createPurchase(world, engine),
    ...createService(world, engine),
    ...createReplacement(world, engine),
    ...refunds,
    /** The gamer's orders that have not ended yet. */
    countInProgress(gamerId: string) {
      const open = groups.unmuted().filter(hasOrder)
      return {
        placed: open.filter(({ buyerId }) => buyerId === gamerId).length,
        accepted: open.filter(({ gamer }) => gamer?.gamerId === gamerId).length,
      }
    },
  }
}
export type Stdsrv = ReturnType<typeof createStdsrv>
