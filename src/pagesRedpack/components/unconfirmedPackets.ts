import { userStorage } from '@/utils/storage/userStorage'

export interface UnconfirmedPacket {
  id: string
  /** Alipay says so, but not yet the server. */
  isPaid?: boolean
}

const KEY = 'unconfirmed_packets'
const all = () => userStorage.getObject<Record<string, UnconfirmedPacket>>(KEY) ?? {}

/**
 * Cash packets whose payment has begun, by the chat that they are for: sending another might cost again. Stored, because
 * the phone may end the app while the sender is in Alipay's.
 */
export const unconfirmedPackets = {
  get: (chatId: string) => all()[chatId],
  set: (chatId: string, packet?: UnconfirmedPacket) => userStorage.setObject(KEY, { ...all(), [chatId]: packet }),
}
