import type { TipOff } from '../../../src/api/tipOff'
import { defineArea } from '../../world/area'

declare module '../../world/area' {
  interface Areas {
    /** Reports that wait for staff, oldest first. */
    tipOffs: TipOff[]
  }
}

export default defineArea('tipOffs', () => [])
