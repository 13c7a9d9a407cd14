import { defineArea } from '../../world/area'
import { createCoupons, type Coupons } from '.'
import { seedCoupons } from './seed'

declare module '../../world/area' {
  interface Areas {
    coupons: Coupons
  }
}

export default defineArea('coupons', ({ clock }) => {
  const coupons = createCoupons(clock)
  seedCoupons(coupons)
  return coupons
})
