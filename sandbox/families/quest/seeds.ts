import type { QuestRewardSummary } from '../../../src/api/quest'
import { DAY, HOUR, MINUTE } from '../../clock'
import { gameTexts } from '../../world/community/texts'
import { picture } from '../../world/random'

export const categories = { 1: '日常', 2: '挑战', 3: '创作', 4: '组队' }

export interface Quest {
  questId: string
  gameId: string
  categoryId: keyof typeof categories
  title: string
  /** Absent: the platform. */
  publisher?: string
  /** Absent: claiming has no end. */
  claimEndsAt?: number
  claimCount: number
  claimMaxNum?: number
  conditions: string[]
  rewards: QuestRewardSummary[]
  rewardLevel: number
  difficultyLevel: number
  /** Shown in the home feed. */
  isRecommend?: boolean
}

const reward = (rewardType: string, rewardTypeName: string, des: string, showValue: string): QuestRewardSummary => ({
  rewardType,
  rewardTypeName,
  des,
  showValue,
})
const cash = reward('XJ', '现金', '5元红包', '5元')
const points = reward('QB', '点券', '20点券', '20')
const coins = reward('VB', 'V币', '30枚', '30')
const experience = reward('JYZ', '经验值', '150点经验', '150')
const item = reward('DJ', '道具', '补给箱一个', '×1')
const pro = reward('PRO', 'PRO体验', '3天体验卡', '3天')
const frame = { ...reward('TX', '头像框', '限定头像框', '限定'), fileImg: picture('icon', 40, 96, 96) }

type Line = Pick<Quest, 'gameId' | 'categoryId' | 'title' | 'rewards'> & Partial<Quest> & { closesIn?: number }

const recommended: Line[] = [
  { gameId: '1001', categoryId: 1, title: '连续登录三天', rewards: [points, experience], claimCount: 8_204 },
  {
    gameId: '1006',
    categoryId: 2,
    title: '在破晓前拿下一次高地',
    rewards: [cash],
    claimCount: 386,
    claimMaxNum: 500,
    closesIn: 2 * DAY,
    conditions: ['完成实名认证'],
  },
  { gameId: '1003', categoryId: 3, title: '写一篇不少于一百字的点评', rewards: [experience, frame], claimCount: 1_932 },
  {
    gameId: '1002',
    categoryId: 4,
    title: '和好友完成五局联机',
    rewards: [item, pro],
    claimCount: 77,
    claimMaxNum: 200,
  },
  { gameId: '1009', categoryId: 3, title: '回答三个新手问题', rewards: [coins], claimCount: 1_000, claimMaxNum: 1_000 },
]

/** Each is written around something that one does in the game. */
const patterns: ((deed: string) => Omit<Line, 'gameId'>)[] = [
  deed => ({ categoryId: 2, title: `限时挑战：${deed}`, rewards: [coins], closesIn: 56 * HOUR, claimMaxNum: 300 }),
  deed => ({
    categoryId: 3,
    title: `录一段${deed}的全过程，配上讲解，让第一次上手的朋友也能照着做`,
    publisher: '深夜攻略编辑部',
    rewards: [cash, coins, experience, item, frame],
    closesIn: 12 * DAY,
    claimMaxNum: 200,
    conditions: ['完成实名认证', '已绑定俱乐部账号', '获得过任意一个创作类称号'],
  }),
  deed => ({
    categoryId: 4,
    title: `带一位新人${deed}`,
    publisher: '破晓俱乐部',
    rewards: [pro, experience, points],
    conditions: ['已加入俱乐部'],
  }),
  deed => ({ categoryId: 1, title: `今天就${deed}`, rewards: [frame], closesIn: 20 * MINUTE }),
  deed => ({ categoryId: 2, title: `上周挑战：${deed}`, rewards: [item], closesIn: -DAY, claimMaxNum: 180 }),
]
const questCounts: Record<string, number> = { 1001: 13, 1002: 13, 1003: 5, 1006: 4, 1009: 3 }

const ofGames = gameTexts.flatMap(({ gameId, deeds }) =>
  Array.from({ length: questCounts[gameId] ?? 0 }, (_, i): Line => ({
    gameId,
    ...patterns[i % patterns.length]!(deeds[i % deeds.length]!),
  })),
)

export const seedQuests = (now: number): Quest[] =>
  [...recommended, ...ofGames].map(({ closesIn, ...line }, i) => ({
    questId: String(4001 + i),
    claimEndsAt: closesIn && now + closesIn,
    claimCount: (i * 37) % 180,
    conditions: [],
    rewardLevel: Math.min(5, line.rewards.length + (i % 3)),
    difficultyLevel: line.categoryId === 1 ? i % 2 : 2 + (i % 4),
    isRecommend: i < recommended.length,
    ...line,
  }))
