import type { TournamentApi, TournamentRecord } from '../../../src/api/tournament'
import { paged } from '../../paging'
import { Refusal } from '../../reply'
import { serve } from '../../routes'
import { period } from '../community/format'
import { tournaments, type Tournament } from './tournaments'

export default serve<TournamentApi>(({ world: { clock } }) => {
  const toRecord = ({ from, days, isRecommended: _, ...tournament }: Tournament): TournamentRecord => ({
    ...tournament,
    startDtEndDtStr: days ? period(from, days, clock.startedAt) : '',
  })

  return {
    'POST /tournament/getTournaments': {
      public: ({ input }) =>
        paged(
          input,
          tournaments.filter(({ fileImg }) => fileImg),
          'tournamentId',
          toRecord,
        ),
    },
    'GET /tournament/getRecommendTournaments': {
      public: () => tournaments.filter(({ isRecommended }) => isRecommended).map(toRecord),
    },
    'GET /tournament/getTournamentDetail/:id': {
      public({ input }) {
        const found = tournaments.find(({ tournamentId }) => tournamentId === input.must('id'))
        if (!found) throw new Refusal('tournaments.notExist', '赛事不存在')
        return toRecord(found)
      },
    },
  }
})
