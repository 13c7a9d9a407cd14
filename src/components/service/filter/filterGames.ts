import { storage } from '@shell/storage'
import type { InputOf } from '@/api/contract'
import { storeKeys } from '@/config/constants'
import { http } from '@/utils/network/http'
import { sameId } from '@/utils/sameId'
import { session } from '@/utils/session/session'

/** A game, or one zone of a game. Both ids are empty for all games. */
export interface FilterGame {
  gameId: string
  zoneId: string
  name: string
  logo: string
}

export async function getGames(): Promise<FilterGame[]> {
  const { data } = await http.get('/c2c/games')
  return data?.map(game => ({ ...game, zoneId: '' })) ?? []
}

export async function getZones(input: InputOf<'POST /stdsrv/srvZone/getSrvZones'> = {}): Promise<FilterGame[]> {
  const { data } = await http.post('/stdsrv/srvZone/getSrvZones', input)
  return data?.map(({ gameId, zoneId, zoneName, logoImg }) => ({ gameId, zoneId, name: zoneName, logo: logoImg })) ?? []
}

/** The first entry of the game that was last chosen in any bar, else of the user's favourite. */
export function preferredGame(games: FilterGame[]) {
  const preferred = storage.get<string>(storeKeys.FILTER_GAME) || session.userInfo()?.likeGameId
  return preferred ? games.find(({ gameId }) => sameId(gameId, preferred)) : undefined
}

export function rememberGame({ gameId }: FilterGame) {
  if (gameId) storage.set(storeKeys.FILTER_GAME, gameId)
  else storage.remove(storeKeys.FILTER_GAME)
}
