import type { GamerHomeApi } from '../../../src/api/gamerHome'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { toHomeInfo } from './rows'

export default serve<GamerHomeApi>(({ world }) => ({
  'POST /gamer/getPersonalHomePageGamerInfo': {
    public: ({ me, input }) => {
      const gamerId = input.text('targetGamerId')
      if (world.closedAccounts.has(gamerId)) return { gamerId, isCancellation: true }
      const gamer = world.gamers.get(gamerId)
      if (!gamer) throw new Refusal('dataNotFound', '用户不存在')
      if (me) world.visitors.add(gamerId, me.gamerId)
      return toHomeInfo(world, gamer, me)
    },
  },
}))
