import type { Phrase } from '../../../src/api/phrases'
import { defineArea } from '../../world/area'

interface Phrases {
  /** A gamer's own list, in its order; changed in place. */
  of(gamerId: string): Phrase[]
  create(content: string): Phrase
}

declare module '../../world/area' {
  interface Areas {
    phrases: Phrases
  }
}

const SELLERS = [
  '你好，我在的，想玩哪个模式？',
  '方便发一下区服和游戏昵称吗？',
  '我已上线，随时可以开始',
  '这局马上结束，稍等我五分钟',
  '服务完成啦，满意的话麻烦给个好评',
]

/** Signed gamers start with a few phrases, everybody else with none. */
export default defineArea('phrases', ({ gamers }) => {
  const lists = new Map<string, Phrase[]>()
  let lastId = 0
  const create = (content: string) => ({ phrasesId: String(++lastId), content })
  return {
    create,
    of(gamerId) {
      const list = lists.get(gamerId) ?? (gamers.get(gamerId)?.identity ? SELLERS.map(create) : [])
      lists.set(gamerId, list)
      return list
    },
  }
})
