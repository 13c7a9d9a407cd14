import type { Id } from '@/api/common'

/** A game or a service zone; the server's lists use different field names. */
export interface GameChoice {
  gameId?: Id
  name?: string
  zoneName?: string
  logo?: string
  logoImg?: string
}
