import { defineArea } from '../../world/area'
import { createCoupons, type Coupons } from '.'
import { seedCoupons } from './seed'

declare module '../../world/area' {
  interface Areas {
    coupons: Coupons
  }
}

export default defineArea('coupons', world => {
  const coupons = createCoupons(world.clock)
  seedCoupons(coupons, world)
  return coupons
})
