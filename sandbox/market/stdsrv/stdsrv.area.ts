import { defineArea } from '../../world/area'
import { createStdsrv, type Stdsrv } from '.'

declare module '../../world/area' {
  interface Areas {
    stdsrv: Stdsrv
  }
}

export default defineArea('stdsrv', world => {
  const stdsrv = createStdsrv(world)
  return stdsrv
})
