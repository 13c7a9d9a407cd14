/*
 * Answers two GET routes from the caller's account: one describes the membership, the other lists
 * club cards. Both handlers call mustLogin first, and the gamerId it yields selects the account
 * whose `ties` decide the answer. A missing membership is refused, while a missing club card
 * simply gives an empty list.
 */
import type { Family } from '../app'
import { mustLogin, ok, Refusal } from '../reply'
import { FIRST } from '../world/accounts'

const privileges = { M1: 2, M2: 3, V1: 4, V2: 6, V3: 8, V4: 10, V5: 12 }

/** "2027-03-01", so many days from now. */
const day = (from: number) => new Date(Date.now() + from * 86_400_000).toLocaleDateString('sv-SE')

/** The member programme and the partner club, for who is tied to them. */
export const members: Family = (api, { world }) => {
  api.get('/morvane/member/getMyMemberInfo', c => {
    const { tel, ties } = world.accounts.get(mustLogin(c.get('me')).gamerId)!
    if (!ties.member) throw new Refusal('mv_bind_require', '请先绑定Morvane账号')
    // The account whose phone equals FIRST is V2 with 6 privileges; any other member is M1 with 2.
    const memberLv = tel === FIRST ? 'V2' : 'M1'
    return c.json(ok({ memberLv, endDt: day(200), privilegeNumber: privileges[memberLv] }))
  })
  api.get('/membercard/getMyMemberCards', c => {
    const { ties } = world.accounts.get(mustLogin(c.get('me')).gamerId)!
    return c.json(
      ok(
        ties.club
          ? [
              {
                cardId: `card-${ties.club}`,
                cardTypeName: '俱乐部金卡',
                isExpired: false,
                endDt: day(90),
                cardBenefitsNum: 8,
              },
            ]
          : [],
      ),
    )
  })
}
