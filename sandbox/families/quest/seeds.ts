/*
 * Builds the quests that the sandbox starts with. Short lines are written by hand or combined from
 * game texts and patterns, with times given as distances from now. seedQuests joins the lists in a
 * fixed order and sends each line through toQuest, which fills in defaults, ids and absolute
 * times. A quest's id comes from its position in the joined list, so the order of the lists, and
 * of the lines within them, is part of the data: some conditions here name other quests by id.
 */
import { DAY, HOUR, MINUTE } from '../../clock'
import { gameTexts } from '../../world/community/texts'
import { picture } from '../../world/random'
import { FIRST_POST_TITLE, QUEST_TITLE } from '../../world/titles.area'
import * as needs from './conditions'
import { rewardsOf, type Item, type Phase, type Quest, type Reward } from './records'
import * as rewards from './rewards'

/**
 * The numeric keys become strings, so a categoryId such as '1' finds its name here.
 */
export const categories: Record<string, string> = { 1: '日常', 2: '挑战', 3: '创作', 4: '组队' }

/**
 * An item has no id yet because the same one serves in several quests; toQuest adds an id for each
 * use. That copy is shallow, so options and examples stay shared between quests and must not be
 * changed in place.
 */
type ItemLine = Omit<Item, 'itemId'>
const text = (title: string, description: string, minNum = 5): ItemLine => ({
  type: 'TXT',
  title,
  description,
  minNum,
  maxNum: 200,
})
const screenshot: ItemLine = {
  type: 'IMG',
  title: '上传完成截图',
  description: '截图里要能看到你的游戏昵称和完成时间，不要裁剪或涂改。',
  minNum: 1,
  maxNum: 3,
  examples: [21, 22, 23].map(seed => picture('photo', seed, 800, 600)),
}
const video: ItemLine = {
  type: 'VIDEO',
  title: '上传游戏录屏',
  description: '录下从进入关卡到结算的过程，10秒以上就可以。',
  minNum: 1,
  maxNum: 2,
  examples: [picture('photo', 24, 800, 600)],
}
const file: ItemLine = {
  type: 'FILE',
  title: '上传攻略文件',
  description: '文档、表格或压缩包都可以，写清楚适合哪个关卡。',
  minNum: 1,
  maxNum: 3,
}
/**
 * Option A alone carries isRight. The survey below marks none of its options.
 */
const quiz: ItemLine = {
  type: 'RADIO',
  title: '哪一张是通关结算界面？',
  description: '选出你在关卡结束时看到的界面。',
  maxNum: 1,
  options: [
    { option: 'A', txt: '显示用时和评价的界面', img: picture('photo', 31, 800, 600), isRight: true },
    { option: 'B', txt: '选择角色的界面', img: picture('photo', 32, 800, 600) },
    { option: 'C', txt: '还没有通关' },
  ],
}
const survey: ItemLine = {
  type: 'MUCH',
  title: '你喜欢这次挑战的哪些地方？',
  description: '可以多选，你的意见会帮助我们设计下一次任务。',
  maxNum: 4,
  options: [
    { option: 'A', txt: '关卡设计' },
    { option: 'B', txt: '画面和音乐' },
    { option: 'C', txt: '和朋友一起玩' },
    { option: 'D', txt: '任务奖励' },
  ],
}

/** What a quest of each category asks for, if its line says nothing else. */
const usualItems: Record<string, ItemLine[]> = {
  1: [text('说说今天的收获', '用一句话写下你今天在游戏里做了什么。')],
  2: [screenshot, quiz],
  3: [text('作品简介', '介绍一下你的作品，让大家知道它讲了什么。', 10), video],
  4: [screenshot, survey],
}

/**
 * A quest in short form. A Quest field given here replaces the default from toQuest, except
 * rewardLevel, which is computed last.
 */
interface Line extends Partial<Omit<Quest, 'phases'>> {
  gameId: string
  categoryId: string
  title: string
  /** Of the only phase. */
  rewards?: Reward[]
  /**
   * If this is set, the rewards above and the usual items of the category are not used.
   */
  phases?: { name: string; rewards: Reward[]; items: ItemLine[] }[]
  /**
   * This and the next two are distances from now, negative for the past. They become claimEndsAt,
   * deliveryStartsAt and deliveryEndsAt.
   */
  closesIn?: number
  startsIn?: number
  endsIn?: number
}

/**
 * This list must stay first in seedQuests, since toQuest recommends whatever has an index below
 * its length. The order inside counts too: index 0 becomes 4001 and index 3 becomes 4004, which
 * the conditions of 4009 name by id and by title. The last quest starts out full, with 1,000
 * claims of at most 1,000.
 */
const recommended: Line[] = [
  {
    gameId: '1001',
    categoryId: '1',
    title: '连续登录三天',
    rewards: [rewards.points, rewards.experience(150)],
    claimCount: 8_204,
  },
  {
    gameId: '1006',
    categoryId: '2',
    title: '在破晓前拿下一次高地',
    rewards: [rewards.cash(5)],
    claimCount: 386,
    claimMaxNum: 500,
    closesIn: 2 * DAY,
    needsRealName: true,
  },
  {
    gameId: '1003',
    categoryId: '3',
    title: '写一篇不少于一百字的点评',
    rewards: [rewards.experience(150), rewards.frame],
    claimCount: 1_932,
  },
  {
    gameId: '1002',
    categoryId: '4',
    title: '和好友完成五局联机',
    rewards: [rewards.crate, rewards.pro],
    claimCount: 77,
    claimMaxNum: 200,
  },
  {
    gameId: '1009',
    categoryId: '3',
    title: '回答三个新手问题',
    rewards: [rewards.coins(30)],
    claimCount: 1_000,
    claimMaxNum: 1_000,
  },
]

const awards = needs.titles(
  ['初来乍到', FIRST_POST_TITLE, picture('title', 0, 305, 305)],
  ['任务达人', QUEST_TITLE, picture('title', 51, 305, 305)],
)

/** One for each way to hand in, to pay, to be refused and to wait. */
const special: Line[] = [
  {
    // 4006
    gameId: '1002',
    categoryId: '2',
    title: '山海试炼：六种方式交一份答卷',
    closesIn: 3 * DAY,
    endsIn: 10 * DAY,
    phases: [
      {
        name: '试炼',
        rewards: [rewards.coins(30), rewards.experience(150), rewards.title, rewards.coupon],
        items: [
          text('写下你的通关心得', '说说你是怎么过关的，用了哪些办法。', 10),
          screenshot,
          video,
          file,
          quiz,
          survey,
        ],
      },
    ],
  },
  {
    // 4007
    gameId: '1002',
    categoryId: '2',
    title: '押上20V币的异兽赌局',
    publisher: '破晓俱乐部',
    rewards: [rewards.coins(60)],
    conditions: [needs.price(20)],
    closesIn: 4 * DAY,
  },
  {
    // 4008
    gameId: '1002',
    categoryId: '4',
    title: '俱乐部远征：三座山的约定',
    publisher: '破晓俱乐部',
    conditions: [needs.clubLevel('1002', 1), needs.price(10)],
    isInOrder: true,
    endsIn: 20 * DAY,
    phases: [
      { name: '集结', rewards: [rewards.crate], items: [text('写下你们的口号', '口号会显示在远征公告里。')] },
      { name: '登山', rewards: [rewards.coins(30), rewards.merchandise], items: [screenshot, survey] },
      { name: '凯旋', rewards: [rewards.cash(8), rewards.title, rewards.experience(300)], items: [video] },
    ],
  },
  {
    // 4009
    gameId: '1004',
    categoryId: '2',
    title: '灯塔守夜人的十道考验',
    rewards: [rewards.cash(20)],
    conditions: [
      needs.anyOf(awards),
      needs.wechat,
      needs.partnerClub,
      needs.supplies('4004'),
      needs.gameLevel('1004', 3),
      needs.phone,
      needs.identities,
      needs.signature,
      needs.quests(['完成任务「连续登录三天」', '4001'], ['完成任务「和好友完成五局联机」', '4004']),
      needs.price(50),
    ],
  },
  {
    // 4010
    gameId: '1004',
    categoryId: '1',
    title: '点亮第一座灯塔',
    rewards: [rewards.firstLevel],
    startsIn: 2 * HOUR,
    endsIn: 3 * DAY,
  },
]

/** What the first account has claimed, each in another state. See quests.area.ts. */
const claimed: Line[] = [
  {
    // 4011
    gameId: '1001',
    categoryId: '3',
    title: '给飞船写一本航行日志',
    isInOrder: true,
    endsIn: 5 * DAY,
    phases: [
      { name: '启航', rewards: [rewards.points], items: [text('写下第一篇日志', '从哪里出发，遇到了谁。')] },
      {
        name: '远航',
        rewards: [rewards.coins(10), rewards.experience(100)],
        items: [text('写下最难忘的一天', '越具体越好。', 20), screenshot, quiz, survey],
      },
      { name: '归航', rewards: [rewards.title], items: [file] },
    ],
  },
  {
    // 4012
    gameId: '1003',
    categoryId: '1',
    title: '跑完一圈没有碰撞的比赛',
    rewards: [rewards.cash(5), rewards.experience(50), rewards.merchandise],
  },
  // 4013
  { gameId: '1001', categoryId: '2', title: '一周内集齐十张唱片', rewards: [rewards.frame], endsIn: -DAY },
  // 4014
  { gameId: '1002', categoryId: '4', title: '带一只异兽参加茶会', rewards: [rewards.pro] },
]

/** Each is written around something that one does in the game. */
const patterns: ((deed: string, gameId: string) => Omit<Line, 'gameId'>)[] = [
  deed => ({
    categoryId: '2',
    title: `限时挑战：${deed}`,
    rewards: [rewards.coins(30)],
    closesIn: 56 * HOUR,
    claimMaxNum: 300,
  }),
  (deed, gameId) => ({
    categoryId: '3',
    title: `录一段${deed}的全过程，配上讲解，让第一次上手的朋友也能照着做`,
    publisher: '深夜攻略编辑部',
    rewards: [rewards.cash(5), rewards.coins(30), rewards.experience(150), rewards.writerTitle, rewards.frame],
    closesIn: 12 * DAY,
    claimMaxNum: 200,
    conditions: [needs.partnerClub, needs.gameLevel(gameId, 1)],
  }),
  (deed, gameId) => ({
    categoryId: '4',
    title: `带一位新人${deed}`,
    publisher: '破晓俱乐部',
    rewards: [rewards.pro, rewards.experience(150), rewards.teamTitle],
    conditions: [needs.clubLevel(gameId, 1)],
  }),
  deed => ({ categoryId: '1', title: `今天就${deed}`, rewards: [rewards.frame], closesIn: 20 * MINUTE }),
  deed => ({
    categoryId: '2',
    title: `上周挑战：${deed}`,
    rewards: [rewards.crate],
    closesIn: -DAY,
    claimMaxNum: 180,
  }),
]
/**
 * How many quests a game gets from the patterns; a game that isn't listed gets none. A count of 13
 * goes through the five patterns twice and then uses the first three again.
 */
const questCounts: Record<string, number> = { 1001: 13, 1002: 13, 1003: 5, 1006: 4, 1009: 3 }

/**
 * The inner index restarts for each game and picks both pattern and deed. With three deeds, for
 * example, index 0 joins the first pattern to the first deed, and index 5 joins the same pattern
 * to the third; a pair would come back only after 15 quests.
 */
const ofGames = gameTexts.flatMap(({ gameId, deeds }) =>
  Array.from({ length: questCounts[gameId] ?? 0 }, (_, i): Line => ({
    gameId,
    ...patterns[i % patterns.length]!(deeds[i % deeds.length]!, gameId),
  })),
)

/** Every game can be lit up and brings experience. */
const forBeginners: Line[] = [
  ...gameTexts.map(({ gameId, deeds }) => ({
    gameId,
    categoryId: '1',
    title: `新手启程：${deeds[0]}`,
    rewards: [rewards.firstLevel, rewards.experience(50)],
  })),
  { gameId: '1005', categoryId: '1', title: '向大家介绍你自己', rewards: [rewards.rareTitles.greeter] },
  { gameId: '1005', categoryId: '4', title: '帮三位新手解答疑问', rewards: [rewards.rareTitles.helper] },
  { gameId: '1005', categoryId: '4', title: '结识十位新朋友', rewards: [rewards.rareTitles.star] },
  { gameId: '1005', categoryId: '3', title: '剪一条自己的高光集锦', rewards: [rewards.rareTitles.editor] },
  { gameId: '1005', categoryId: '2', title: '找到一个没人去过的角落', rewards: [rewards.rareTitles.pioneer] },
  { gameId: '1005', categoryId: '1', title: '给自己定一个小目标', rewards: [rewards.title] },
]

const contentOf = (title: string, hasCash: boolean) =>
  `<p>在活动时间内完成「${title}」，并按步骤提交内容。</p>` +
  '<p>工作人员会尽快审核；审核通过后，奖励自动发放到你的账号。没有通过时可以修改后重新提交。</p>' +
  (hasCash ? '<p>现金奖励存入收入余额；还没有解锁vazUZE身份时，会收到等额的V币。</p>' : '') +
  `<p><img src="/res/${picture('banner', 12, 750, 320)}" /></p>`

/**
 * Expands the line at position i. Distances, rewards and phases are taken out first, so that
 * spreading the rest of the line at the end adds nothing but Quest fields and overwrites the
 * defaults before it. For i = 6 this gives id 4007, 222 % 180 = 42 claims and difficulty 2 + 6 % 4
 * = 4.
 */
function toQuest({ closesIn, startsIn, endsIn, rewards = [], phases, ...line }: Line, i: number, now: number): Quest {
  const questId = String(4001 + i)
  // A line without phases gets a single one. Its categoryId must then be a key of usualItems, or
  // there would be no items to map below.
  const parts = phases ?? [{ name: '任务奖励', rewards, items: usualItems[line.categoryId]! }]
  // One cash reward in one phase is enough to add the paragraph about cash to the content.
  const hasCash = parts.some(part => part.rewards.some(({ rewardType }) => rewardType === 'XJ'))
  // A distance that is absent leaves its time undefined. The default claimCount lies between 0 and
  // 179, below the smallest claimMaxNum among the patterns, 180, so quests made from them don't
  // start out full.
  const quest = {
    questId,
    content: contentOf(line.title, hasCash),
    claimEndsAt: closesIn && now + closesIn,
    deliveryStartsAt: startsIn && now + startsIn,
    deliveryEndsAt: endsIn && now + endsIn,
    claimCount: (i * 37) % 180,
    conditions: [],
    isInOrder: false,
    rewardLevel: 0,
    difficultyLevel: line.categoryId === '1' ? i % 2 : 2 + (i % 4),
    isRecommend: i < recommended.length,
    phases: parts.map(({ name, items, rewards }, p): Phase => {
      // Ids grow by appending positions counted from 1: the second phase of 4008 is 40082, and the
      // first item in it is 400821.
      const phaseId = `${questId}${p + 1}`
      return {
        phaseId,
        phaseName: name,
        rewards,
        items: items.map((item, n) => ({ ...item, itemId: `${phaseId}${n + 1}` })),
      }
    }),
    ...line,
  }
  // This is a second step because rewardsOf takes the assembled quest. The position adds 0, 1 or 2
  // to the number of rewards, and the sum is capped at 5.
  return { ...quest, rewardLevel: Math.min(5, rewardsOf(quest).length + (i % 3)) }
}

/**
 * One more line in an early list shifts the ids after it: a sixth recommended quest would turn
 * 4006 into 4007, and the conditions and comments that name ids would point at the wrong quests.
 * Lines added at the very end leave the existing ids alone.
 */
export const seedQuests = (now: number): Quest[] =>
  [...recommended, ...special, ...claimed, ...ofGames, ...forBeginners].map((line, i) => toQuest(line, i, now))
