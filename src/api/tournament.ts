import type { PageQuery } from './common'
import type { ActivityRecord } from './activity'

/** An activity under names of its own. */
export interface TournamentRecord extends Omit<ActivityRecord, 'activityId' | 'activityType'> {
  tournamentId: string
  tournamentType: ActivityRecord['activityType']
}

export interface TournamentApi {
  'POST /tournament/getTournaments': { input: PageQuery; reply: TournamentRecord[] }
  'GET /tournament/getRecommendTournaments': { reply: TournamentRecord[] }
  'GET /tournament/getTournamentDetail/:id': { reply: TournamentRecord }
}

declare module './contract' {
  interface Endpoints extends TournamentApi {}
}
