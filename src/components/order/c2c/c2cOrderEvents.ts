import { bus } from '@/utils/bus'

interface C2cOrderLeave {
  id: string
  type: 'C2C' | 'C2C-DELETE'
}

declare module '@/utils/bus' {
  interface BusEvents {
    /** An order has changed, or is about to. An order list keeps the last one until its page shows again. */
    on_leave_c2c_order_list: (change: C2cOrderLeave) => void
  }
}

export const announceOrder = (id: string, type: C2cOrderLeave['type'] = 'C2C') =>
  bus.emit('on_leave_c2c_order_list', { id, type })
