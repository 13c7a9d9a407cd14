import type { VisitApi } from '../../src/api/visit'
import { serve } from '../routes'

/** Page views and error reports. */
export default serve<VisitApi>(({ world, reports }) => ({
  'POST /visit/newPv': {
    public: ({ me, input }) => {
      input.must('pagePath')
      reports.pageView(input.all)
      const frozen = world.accounts.get(me?.gamerId ?? '')?.frozen
      return frozen && { isFrozen: true, blacklistReason: frozen.reason, expireDt: frozen.until }
    },
  },
  'POST /visit/reportError': {
    public: ({ input }) => {
      input.must('type')
      reports.error(input.all)
    },
  },
}))
