import type { Service } from '../app'
import { DAY, SECOND } from '../clock'
import { formatDateTime } from '../dates'
import type { Fault } from '../faults'
import { readInput } from '../input'
import type { Notice } from '../notices'
import { identities } from '../world/accounts'

/**
 * Controls for manual use; tests call the same functions in process:
 *
 *   POST   /sandbox/clock                    moves the time forward and applies what falls due: { "seconds": 600 }
 *   GET    /sandbox/staff                    what the platform's staff can do, by area
 *   POST   /sandbox/staff/<area>/<id>/<action>  does it to that order, withdrawal or group
 *   POST   /sandbox/faults                   delays, changes or fails responses: { "path": "/post/", "delay": 2000 };
 *                                            "change" is merged into the real response
 *   GET    /sandbox/faults                   lists the active faults
 *   DELETE /sandbox/faults                   removes them all
 *   GET    /sandbox/reports                  page views and errors that the app has reported
 *   POST   /sandbox/notices/<gamerId>        sends a system message to that gamer's app: { "businessID": "stdsrv_start", ... }
 *   GET    /sandbox/identities/<provider>    the accounts of "wechat", "apple", "club" or "member"
 *   POST   /sandbox/codes/<provider>/<id>    a one-time auth code for that account; for "carrier" the id is a phone number
 */
const control: Service = (app, { world, faults, reports, logins }) => {
  const { clock, staff, notices } = world

  app.post('/sandbox/clock', async c => {
    const duration = Math.round(((await readInput(c)).number('seconds') ?? -1) * SECOND)
    if (duration < 0 || duration > 3650 * DAY) return c.json({ message: '"seconds" must be 0 to ten years' }, 400)
    clock.advance(duration)
    return c.json({ now: formatDateTime(clock.now()) })
  })

  app.get('/sandbox/staff', c => c.json(staff.list()))
  app.post('/sandbox/staff/:area/:id/:action', async c => {
    const { area, id, action } = c.req.param()
    staff.act(area, id, action, (await readInput(c)).all)
    return c.json({})
  })

  app.post('/sandbox/faults', async c => {
    const given = await c.req.json<Omit<Fault, 'change'> & { change?: object }>().catch(() => undefined)
    if (typeof given?.path !== 'string') return c.json({ message: 'a fault is JSON with a "path"' }, 400)
    const { change, ...fault } = given
    faults.add({ ...fault, change: change && (body => ({ ...(body as object), ...change })) })
    return c.json(faults.list())
  })
  app.get('/sandbox/faults', c => c.json(faults.list()))
  app.delete('/sandbox/faults', c => {
    faults.clear()
    return c.json([])
  })
  app.get('/sandbox/reports', c => c.json({ pageViews: reports.pageViews, errors: reports.errors }))

  app.post('/sandbox/notices/:gamerId', async c => {
    notices.send(c.req.param('gamerId'), await c.req.json<Notice>())
    return c.json({})
  })

  const providers = ['wechat', 'apple', 'club', 'member', 'carrier'] as const
  app.get('/sandbox/identities/:provider', c => {
    const provider = c.req.param('provider')
    return Object.hasOwn(identities, provider) ? c.json(identities[provider as keyof typeof identities]) : c.notFound()
  })
  app.post('/sandbox/codes/:provider/:account', c => {
    const provider = providers.find(name => name === c.req.param('provider'))
    return provider ? c.json({ code: logins.issueCode(provider, c.req.param('account')) }) : c.notFound()
  })
}

export default control
