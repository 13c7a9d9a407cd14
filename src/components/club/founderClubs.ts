import type { DwClub } from '@/api/club'
import { http } from '@/utils/network/http'
import { hasCodePart } from '@/utils/network/readError'

declare module '@/utils/bus' {
  interface BusEvents {
    /** The declaration editor has saved or deleted a declaration. */
    CLUB_UPLOAD: (pageNum: number, pageSize: number) => void
  }
}

export const CLUB_PAGE_SIZE = 20

/** The partner clubs that the user has founded in a game. Without a partner account there are none. */
export async function getFounderClubs(gameId: string): Promise<DwClub[]> {
  try {
    return (await http.post('/club/getGamerDwClubs', { clubType: 'MASTER', gameId }, { showToast: false })).data ?? []
  } catch (error) {
    if (hasCodePart(error, 'gamerNotBindDW')) return []
    throw error
  }
}
