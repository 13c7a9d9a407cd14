import { defineArea } from '../../world/area'
import { createCatalogue, type Catalogue } from '.'

declare module '../../world/area' {
  interface Areas {
    catalogue: Catalogue
  }
}

export default defineArea('catalogue', ({ gamers }) => createCatalogue(gamers))
