import { defineArea } from '../../world/area'
import { createCatalogue, type Catalogue } from '.'
import { addCrowd } from './seeds/crowd'
import { registerStaff } from './staff'

declare module '../../world/area' {
  interface Areas {
    catalogue: Catalogue
  }
}

export default defineArea('catalogue', (world, { sellers = 0 }) => {
  // The community is seeded first, so that its posts are the same whatever the size of the crowd.
  void world.community
  addCrowd(world, sellers)
  const catalogue = createCatalogue(world)
  // Nobody signs a contract without a real name.
  for (const gamerId of catalogue.sellers.keys()) world.accounts.get(gamerId)!.isRealNameAuthed = true
  registerStaff(world.staff, catalogue)
  return catalogue
})
