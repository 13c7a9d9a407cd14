import type { ChatEvents, ServiceFrame } from '../../src/api/chat'

/** Something that a user's devices must hear of; what it says is made up when it is told. */
export type Change = 'list' | 'unread' | `message:${string}` | `modified:${string}` | `receipt:${string}`

export interface Device {
  id: string
  userID: string
  /** How many changes it has heard of. */
  seq: number
  /** The conversation in which its user is typing. */
  typingIn?: string
  send(frame: ServiceFrame): void
}

interface Mailbox {
  changes: Change[]
  devices: Set<Device>
  isTelling: boolean
}

/**
 * Numbers everything that changes for a user and tells it to all of the user's devices. A device that comes back after a
 * lost line names the last number it has heard and gets the rest, in the same way as all news.
 */
export function createNews(describe: (device: Device, changes: Set<Change>) => Partial<ChatEvents>) {
  const boxes = new Map<string, Mailbox>()

  function boxOf(userID: string): Mailbox {
    const known = boxes.get(userID)
    if (known) return known
    const box: Mailbox = { changes: [], devices: new Set(), isTelling: false }
    boxes.set(userID, box)
    return box
  }

  function tell(device: Device) {
    const { changes } = boxOf(device.userID)
    if (device.seq >= changes.length) return
    const news = describe(device, new Set(changes.slice(device.seq)))
    device.seq = changes.length
    device.send({ seq: device.seq, news })
  }

  return {
    changed(userID: string, ...changes: Change[]) {
      const box = boxOf(userID)
      box.changes.push(...changes)
      if (box.isTelling) return
      box.isTelling = true
      // What happens in one go comes in one piece.
      queueMicrotask(() => {
        box.isTelling = false
        for (const device of box.devices) tell(device)
      })
    },
    /** Says something that is only true for the moment. */
    mention(userID: string, news: Partial<ChatEvents>) {
      for (const device of boxOf(userID).devices) device.send({ news })
    },
    /** Where a device that knows nothing yet begins. */
    latest: (userID: string) => boxOf(userID).changes.length,
    join(device: Device) {
      boxOf(device.userID).devices.add(device)
      tell(device)
    },
    leave(device: Device) {
      boxOf(device.userID).devices.delete(device)
    },
  }
}
