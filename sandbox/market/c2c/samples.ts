import { picture } from '../../world/random'
import type { Order, Proof, Statement } from './order'

/** What the people say whom the sandbox plays. */

const screenshots = ({ orderId }: Order, count: number) =>
  Array.from({ length: count }, (_, i) => picture('photo', (Number(orderId) % 60) * 10 + i, 1600, 900)).join(',')

export const sampleProof = (order: Order): Proof => ({
  text: '今天的服务完成啦，战绩截图在下面。玩得很开心，下次再约～',
  images: screenshots(order, 2),
})

export const sampleRejection = (order: Order): Statement => ({
  reason: '服务已按约定完成',
  text: '约定的内容都完成了，全程没有中断，截图可以证明。',
  images: screenshots(order, 3),
})

export const sampleAppeal = (order: Order): Statement => ({
  reason: '服务未完成',
  text: '中途掉线了二十多分钟，后来没有补回来。',
  images: screenshots(order, 1),
})
