import type { SupportApi } from '../../src/api/support'
import { mustLogin } from '../reply'
import { serve } from '../routes'
import { picture } from '../world/random'
import { dutyGamersOf } from './gameHome/dutyGamers'

const QR_SCENES = ['', 'CZKF', 'GRDWXJ', 'GLDWXJ']

/** Small auxiliary endpoints. */
export default serve<SupportApi>(({ world, logins }) => ({
  'GET /notify/getMyUnReadMsgNotify': ({ me }) => world.notices.unreadOf(me.gamerId),

  'POST /ugc/image/check': {
    public: ({ input }) => {
      const key = input
        .must('imgUrl')
        .replace(/^.*\/res\//, '')
        .replace(/\?.*/, '')
      return world.takenDown.has(key)
    },
  },

  'POST /customerService/queryCustomerServices': {
    public: ({ me, input }) => {
      const type = input.text('type')
      if (type === 'duty_gamer') return dutyGamersOf(world, input.must('gameId', '请选择游戏'), me)
      return [...world.gamers.values()].flatMap(({ gamerId, nickName, avatar, sex, isOfficial }) => {
        const intro = world.accounts.get(gamerId)?.butlerIntro
        const fits = type === 'service_manager' ? intro : type === 'sys' && isOfficial
        return fits ? { type, gamerId, nickName, avatar, sex, intro } : []
      })
    },
  },

  'POST /qrcode/getQrcode': {
    public: ({ me, input }) => {
      const scene = input.oneOf('sceneCode', QR_SCENES)
      // Whoever asks for the recharge contact without a code believes to be logged in, and has to learn if that is over.
      if (!input.text('code')) {
        if (scene === 'CZKF') mustLogin(me)
      } else if (!me) logins.redeemCode('wechat', input.text('code'))
      return { qrcodeImg: picture('qr', QR_SCENES.indexOf(scene), 480, 480) }
    },
  },

  'POST /appVersion/lastVersion': {
    public: ({ input }) => {
      const newer = (newest: number, known = 0) => (newest > known ? String(newest) : '')
      return {
        version: newer(world.releases.package, input.number('appVersion')),
        wgt_version: newer(world.releases.resources, input.number('wgtVersion')),
      }
    },
  },
}))
