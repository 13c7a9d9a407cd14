import type { Feedback } from '../../../src/api/help'
import { defineArea } from '../../world/area'

declare module '../../world/area' {
  interface Areas {
    /** What gamers have written to the platform, oldest first. */
    feedback: (Feedback & { gamerId: string })[]
  }
}

export default defineArea('feedback', () => [])
