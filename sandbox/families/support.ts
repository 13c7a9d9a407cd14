import type { Family } from '../app'
import { readInput as input } from '../input'
import { mustLogin, ok } from '../reply'

/** The newest installation package and the newest resource package. */
const NEWEST = { version: 1_011_005, wgt_version: 1_011_005 }

/** What the app asks in passing. */
export const support: Family = (api, { world, notices }) => {
  api.get('/notify/getMyUnReadMsgNotify', c => c.json(ok(notices.unreadOf(mustLogin(c.get('me')).gamerId))))

  api.post('/ugc/image/check', async c => {
    const key = (await input(c))
      .must('imgUrl')
      .replace(/^.*\/res\//, '')
      .replace(/\?.*/, '')
    return c.json(ok(world.takenDown.has(key)))
  })

  api.post('/customerService/queryCustomerServices', async c => {
    const type = (await input(c)).text('type')
    const staff = [...world.gamers.values()].filter(({ isOfficial }) => isOfficial && type === 'sys')
    return c.json(ok(staff.map(({ gamerId, nickName, avatar }) => ({ type, gamerId, nickName, avatar }))))
  })

  // Nobody has orders before there is anything to order.
  api.get('/skillsrvOrder/myReminders', c => {
    mustLogin(c.get('me'))
    return c.json(ok({ buyNumber: 0, incompleteDataNumber: 0, serviceNumber: 0 }))
  })

  api.post('/appVersion/lastVersion', async c => {
    const asked = await input(c)
    const newer = (newest: number, known = 0) => (newest > known ? String(newest) : '')
    return c.json(
      ok({
        version: newer(NEWEST.version, asked.number('appVersion')),
        wgt_version: newer(NEWEST.wgt_version, asked.number('wgtVersion')),
      }),
    )
  })
}
