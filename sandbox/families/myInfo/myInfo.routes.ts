/*
 * Serves a gamer's own profile and the online status, kept as `isOffline` on the gamer object,
 * where other gamers' requests read it.
 */
import type { MyInfoApi } from '../../../src/api/myInfo'
import { mustExist } from '../../reply'
import { serve } from '../../routes'
import { toBaseInfo } from './rows'

export default serve<MyInfoApi>(({ world }) => ({
  'GET /gamer/getGamerBaseInfoForMyInfoPage': ({ me }) => toBaseInfo(world, me),

  'GET /gamer/getGamerOnlineStatus': {
    public: ({ me, input }) => {
      // Without a gamerId the question is about the caller. A gamer who has never set a status
      // counts as ON.
      const gamerId = input.text('gamerId')
      return mustExist(gamerId ? world.gamers.get(gamerId) : me, '用户不存在').isOffline ? 'OFF' : 'ON'
    },
  },
  'POST /gamer/updateGamerOnlineStatus?onlineStatus=:onlineStatus': ({ me, input }) => {
    me.isOffline = input.oneOf('onlineStatus', ['ON', 'OFF']) === 'OFF'
  },
}))
