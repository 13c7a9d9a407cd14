import { HOUR } from '../../clock'
import type { World } from '../../world'
import type { Terms } from './table'

/** Two hours of company, from the next full hour. */
export function sampleTerms({ catalogue, clock }: World, buyerId: string, requirements: string): Terms {
  const startsAt = (Math.floor(clock.now() / HOUR) + 1) * HOUR
  return {
    buyerId,
    zone: catalogue.skillZones[0]!,
    item: '陪玩',
    requirements,
    price: 66_00,
    startsAt,
    endsAt: startsAt + 2 * HOUR,
  }
}
