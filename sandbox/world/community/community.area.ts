import { defineArea } from '../area'
import { createCommunity, type Community } from '.'

declare module '../area' {
  interface Areas {
    community: Community
  }
}

export default defineArea('community', (world, { posts }) => createCommunity(world, posts))
