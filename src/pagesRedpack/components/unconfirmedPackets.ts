import { reactive } from 'vue'
import { bus } from '@/utils/bus'

/**
 * Cash packets that are paid for, says Alipay, but not yet the server, by the chat that they are for. Sending another
 * would cost again, so they are remembered when the page is left.
 */
export const unconfirmedPackets = reactive(new Map<string, string>())
bus.on('session:end', () => unconfirmedPackets.clear())
