/*
 * Defines the stdsrv area: it creates the service and seeds its orders before handing it over.
 */
import { defineArea } from '../../world/area'
import { createStdsrv, type Stdsrv } from '.'
import { seedOrders } from './seed'

declare module '../../world/area' {
  interface Areas {
    stdsrv: Stdsrv
  }
}

export default defineArea('stdsrv', world => {
  const stdsrv = createStdsrv(world)
  seedOrders(stdsrv, world)
  return stdsrv
})
