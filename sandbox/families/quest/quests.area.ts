import { defineArea } from '../../world/area'
import { seedQuests, type Quest } from './seeds'

declare module '../../world/area' {
  interface Areas {
    quests: { all: Quest[] }
  }
}

export default defineArea('quests', ({ clock }) => ({ all: seedQuests(clock.now()) }))
