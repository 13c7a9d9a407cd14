import { defineArea } from '../world/area'
import { registerStaff } from './ratings'
import { createButlers, seedSessions } from './seed'
import { createSessions, type Kf } from './sessions'

declare module '../world/area' {
  interface Areas {
    kf: Kf
  }
}

export default defineArea('kf', world => {
  const kf = createSessions(world, createButlers(world))
  registerStaff(world, kf)
  seedSessions(world, kf)
  return kf
})
