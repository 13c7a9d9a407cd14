/*
 * Words the greetings by whether the group has an order, and builds a proof from its product and
 * consulting id.
 */
import { picture } from '../../world/random'
import type { Group } from './records'

// What gamers and staff say when the sandbox plays them.

export const gamerGreeting = ({ order }: Group) =>
  order
    ? '你好，这一单由我来服务～发一下角色名片，我加你好友就开始。'
    : '你好呀，想了解什么都可以问我，想好了点「立即下单」就行～'

export const agentGreeting = ({ order }: Group) =>
  order
    ? '你好，我是平台客服，请说说遇到的问题。'
    : '你好，我是平台客服。说说人数、时间和想玩的内容，下单后我来安排vez。'

/**
 * Consulting id 1234 gives the picture numbers 68 and 69; ids 100 apart share a pair.
 */
export const sampleProof = ({ consultingId, product }: Group) => ({
  text: `「${product.name}」已按约定完成，战绩见截图。谢谢老板，下次再一起～`,
  images: [0, 1].map(n => picture('photo', (Number(consultingId) % 100) * 2 + n, 1362, 720)),
})
