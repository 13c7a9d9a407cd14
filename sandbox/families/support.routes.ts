import type { SupportApi } from '../../src/api/support'
import { serve } from '../routes'

/** The newest installation package and the newest resource package. */
const NEWEST = { version: 1_011_005, wgt_version: 1_011_005 }

/** What the app asks in passing. */
export default serve<SupportApi>(({ world, notices }) => ({
  'GET /notify/getMyUnReadMsgNotify': ({ me }) => notices.unreadOf(me.gamerId),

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
    public: ({ input }) => {
      const type = input.text('type')
      const staff = [...world.gamers.values()].filter(({ isOfficial }) => isOfficial && type === 'sys')
      return staff.map(({ gamerId, nickName, avatar }) => ({ type, gamerId, nickName, avatar }))
    },
  },

  // Nobody has orders before there is anything to order.
  'GET /skillsrvOrder/myReminders': () => ({ buyNumber: 0, incompleteDataNumber: 0, serviceNumber: 0 }),

  'POST /appVersion/lastVersion': {
    public: ({ input }) => {
      const newer = (newest: number, known = 0) => (newest > known ? String(newest) : '')
      return {
        version: newer(NEWEST.version, input.number('appVersion')),
        wgt_version: newer(NEWEST.wgt_version, input.number('wgtVersion')),
      }
    },
  },
}))
