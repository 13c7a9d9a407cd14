import { createNotices } from './notices'
import { defineArea } from './world/area'

declare module './world/area' {
  interface Areas {
    notices: ReturnType<typeof createNotices>
  }
}

export default defineArea('notices', createNotices)
