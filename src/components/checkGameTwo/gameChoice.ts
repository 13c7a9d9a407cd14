import type { Id } from '@/api/common'

/** A game or a service zone, as different lists of the server name its parts. */
export interface GameChoice {
  gameId?: Id
  name?: string
  zoneName?: string
  logo?: string
  logoImg?: string
}
