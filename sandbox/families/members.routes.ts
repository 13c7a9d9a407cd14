import type { MemberApi } from '../../src/api/member'
import { DAY } from '../clock'
import { formatDate } from '../dates'
import { Refusal } from '../reply'
import { serve } from '../routes'
import { memberLevelOf } from '../world/accounts'

const privileges = { M1: 2, M2: 3, V1: 4, V2: 6, V3: 8, V4: 10, V5: 12 }

/** The member programme and the partner club, for linked accounts. */
export default serve<MemberApi>(({ world }) => ({
  'GET /morvane/member/getMyMemberInfo': ({ me }) => {
    const memberLv = memberLevelOf(world.accounts.get(me.gamerId)!)
    if (!memberLv) throw new Refusal('mv_bind_require', '请先绑定Morvane账号')
    return { memberLv, endDt: formatDate(world.clock.now() + 200 * DAY), privilegeNumber: privileges[memberLv] }
  },
  'GET /membercard/getMyMemberCards': ({ me }) => {
    const { club } = world.accounts.get(me.gamerId)!.linkedAccounts
    if (!club) return []
    return [
      {
        cardId: `card-${club}`,
        cardTypeName: '俱乐部金卡',
        isExpired: false,
        endDt: formatDate(world.clock.now() + 90 * DAY),
        cardBenefitsNum: 8,
      },
    ]
  },
}))
