import type { Family } from '../app'
import { readInput as input } from '../input'
import { ok } from '../reply'

/** Page views and error reports. */
export const visits: Family = (api, { world, reports }) => {
  api.post('/visit/newPv', async c => {
    const asked = await input(c)
    asked.must('pagePath')
    reports.pageView(asked.all)
    const frozen = world.accounts.get(c.get('me')?.gamerId ?? '')?.frozen
    return c.json(ok(frozen && { isFrozen: true, blacklistReason: frozen.reason, expireDt: frozen.until }))
  })
  api.post('/visit/reportError', async c => {
    const asked = await input(c)
    asked.must('type')
    reports.error(asked.all)
    return c.json(ok())
  })
}
