import type { MvGameRole } from '../../../src/api/member'
import { defineArea } from '../../world/area'

interface Members {
  /** Who gets a gamer's gifts and goods in a game, by gamer and game. */
  defaultRoles: Map<string, MvGameRole>
}

declare module '../../world/area' {
  interface Areas {
    members: Members
  }
}

export default defineArea('members', () => ({ defaultRoles: new Map() }))
