import { defineArea } from '../../world/area'

/** A group's leader has invited a gamer, who may join without applying. */
interface Invitation {
  groupId: string
  gamerId: string
}

function createGroupInvites() {
  const open = new Map<string, Invitation>()
  let lastId = 5000
  return {
    /** Those not yet accepted, by record id. */
    open,
    invite(groupId: string, gamerId: string): string {
      const id = String(++lastId)
      open.set(id, { groupId, gamerId })
      return id
    },
  }
}

declare module '../../world/area' {
  interface Areas {
    groupInvites: ReturnType<typeof createGroupInvites>
  }
}

export default defineArea('groupInvites', createGroupInvites)
