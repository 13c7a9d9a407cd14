import { aceTable } from './aceTable'
import { catKitchen } from './catKitchen'
import { cloudPasture } from './cloudPasture'
import { dawnVanguard } from './dawnVanguard'
import { deepEcho } from './deepEcho'
import { duskKeepers } from './duskKeepers'
import { inkBlades } from './inkBlades'
import { mountainsAndSeas } from './mountainsAndSeas'
import { prairieTrain } from './prairieTrain'
import { starTroupe } from './starTroupe'
import { swiftBends } from './swiftBends'
import type { GameTexts } from './types'
import { zeroMecha } from './zeroMecha'

export { earlyReviews } from './earlyReviews'
export { announcements, square } from './square'

export const gameTexts: GameTexts[] = [
  starTroupe,
  mountainsAndSeas,
  swiftBends,
  duskKeepers,
  cloudPasture,
  dawnVanguard,
  inkBlades,
  deepEcho,
  aceTable,
  catKitchen,
  prairieTrain,
  zeroMecha,
]
