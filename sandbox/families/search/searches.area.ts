import { defineArea } from '../../world/area'

const HISTORY = 20
const SHOWN = 10

/** What people search for, the most frequent first. */
const hot = [
  '周末开黑', '上分', '新手求助', '陪练', '每日截图', '星穹旅团', '组队', '攻略', '今日份快乐', '战队', '皮肤', '任务',
  '赛事', '抽卡', '语音', '辅助', '福利', '双排', '阵容', '教学',
] // prettier-ignore

interface Searches {
  /** Newest first. */
  historyOf: (gamerId: string) => string[]
  remember: (gamerId: string, keyword: string) => void
  /** Without a keyword: all of them. */
  forget: (gamerId: string, keyword?: string) => void
  /** The next few of the popular keywords, in turn. */
  nextHot: () => string[]
}

declare module '../../world/area' {
  interface Areas {
    searches: Searches
  }
}

export default defineArea('searches', ({ gamers }): Searches => {
  const [first] = gamers.keys()
  const histories = new Map([[first!, ['星穹旅团', '开黑', '上分', '阿柚', '新手求助', '陪练', '每日截图', '任务']]])
  const historyOf = (gamerId: string) => histories.get(gamerId) ?? []
  let at = 0

  return {
    historyOf,
    remember(gamerId, keyword) {
      const others = historyOf(gamerId).filter(one => one !== keyword)
      histories.set(gamerId, [keyword, ...others].slice(0, HISTORY))
    },
    forget(gamerId, keyword) {
      histories.set(gamerId, keyword === undefined ? [] : historyOf(gamerId).filter(one => one !== keyword))
    },
    nextHot() {
      const from = at
      at = (at + SHOWN) % hot.length
      return hot.slice(from, from + SHOWN)
    },
  }
})
