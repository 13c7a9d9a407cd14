import type { MyQuestStat, QuestApi, QuestFilterLists } from '../../../src/api/quest'
import { mustExist, mustLogin } from '../../reply'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { contains, matches } from '../../search'
import type { Gamer } from '../../world'
import { clubSite } from '../club/clubSite.service'
import { readAnswer } from './readAnswer'
import { givesTitle, rewardsOf, type Claim, type Claimant, type Quest } from './records'
import { rewardTypes } from './rewards'
import { codeOf, toCondition, toExample, toItemDetail, toQuestDetail, toQuestListItem, toSummary } from './rows'
import { categories } from './seeds'

const MY_STATES = ['INPROG', 'FINISH', 'EXPIR', 'STOP'] as const

export default serve<QuestApi>(sandbox => {
  const { world } = sandbox
  const { quests } = world

  const mine = (me: Gamer) => quests.claims.filter(({ gamerId }) => gamerId === me.gamerId)
  const claimantOf = (me: Gamer, header: (name: string) => string | undefined): Claimant => ({
    world,
    gamerId: me.gamerId,
    platform: header('device-type') ?? 'other',
  })
  const questCategoryList = Object.entries(categories).map(([categoryId, name]) => ({ categoryId, name }))

  /** What somebody who has claimed one of the game's quests could claim next. */
  const suits = (me: Gamer | undefined, quest: Quest) =>
    quests.statusOf(quest) === 'WAIT_CLAIM' && !quests.claimOf(me?.gamerId, quest.questId)

  return {
    'POST /gamerQuest/getQuestCategoryAndRewardList': {
      public({ me, input }): QuestFilterLists {
        if (!input.flag('isMy')) {
          const rewardTypeList = Object.entries(rewardTypes).map(([code, name]) => ({ code, name }))
          return { questCategoryList, rewardTypeList }
        }
        const gameIds = new Set(mine(mustLogin(me)).map(({ quest }) => quest.gameId))
        return {
          questCategoryList,
          gameList: [...gameIds].map(gameId => ({ gameId, name: world.games.get(gameId)!.name })),
        }
      },
    },

    'POST /gamerQuest/pageQuestList': {
      public({ me, input }) {
        const [rewardType, titleId] = [input.text('rewardType'), input.text('gamerTitleId')]
        const isClosed = (quest: Quest) => Number(quests.statusOf(quest) === 'CLAIM_EXPIR')
        const listed = quests.all
          .filter(
            quest =>
              !quest.isTakenDown &&
              matches(input.text('questId'), quest.questId) &&
              matches(input.text('gameId'), quest.gameId) &&
              matches(input.text('categoryId'), quest.categoryId) &&
              (!rewardType || rewardsOf(quest).some(reward => reward.rewardType === rewardType)) &&
              (!titleId || givesTitle(quest, titleId)) &&
              contains(codeOf(quest), input.text('code')) &&
              contains(quest.title, input.text('title')) &&
              contains(quest.title, input.text('keyword')) &&
              (!input.flag('isRecommend') || suits(me, quest)),
          )
          .sort((a, b) => isClosed(a) - isClosed(b))
        return paged(input, listed, 'questId', quest => toQuestListItem(world, quest))
      },
    },

    'POST /gamerQuest/pageMyQuestList': ({ me, input }) => {
      const status = input.oneOf('status', MY_STATES)
      const listed = mine(me)
        .filter(
          claim =>
            quests.statusOf(claim.quest, claim) === status &&
            matches(input.text('gameId'), claim.quest.gameId) &&
            matches(input.text('categoryId'), claim.quest.categoryId) &&
            contains(claim.quest.title, input.text('keyword')),
        )
        .reverse()
      const idOf = ({ quest }: Claim) => quest.questId
      return paged(input, listed, idOf, ({ quest, rewarded }) => ({
        ...toQuestListItem(world, quest),
        qualifyList: undefined,
        rewardSummaryList: quest.phases.flatMap(phase => rewarded.get(phase) ?? phase.rewards).map(toSummary),
      }))
    },

    'GET /gamerQuest/getMyQuestStat': ({ me }): MyQuestStat => {
      const claims = mine(me)
      const won = claims.flatMap(({ rewarded }) => [...rewarded.values()].flat())
      const sumOf = (type: string) =>
        won.reduce((total, { rewardType, amount }) => total + (rewardType === type ? amount : 0), 0)
      return {
        finishQuestNum: claims.filter(claim => quests.statusOf(claim.quest, claim) === 'FINISH').length,
        rewardCash: sumOf('XJ'),
        rewardExpStr: sumOf('JYZ').toLocaleString('en-US'),
        rewardGamerTitleNum: sumOf('CH'),
        rewardMerchNum: sumOf('ZB'),
      }
    },

    'GET /gamerQuest/getQuestDetail/:questId': {
      public({ me, input }) {
        const quest = quests.must(input.must('questId'))
        return toQuestDetail(world, quest, quests.claimOf(me?.gamerId, quest.questId))
      },
    },
    'GET /gamerQuest/getQuestConditionPre/:questId': ({ me, input, header }) =>
      quests
        .must(input.must('questId'))
        .conditions.map(condition => toCondition(condition, claimantOf(me, header), clubSite(header))),
    'POST /gamerQuest/claimQuest': ({ me, input, header }) => {
      quests.claim(claimantOf(me, header), quests.must(input.must('questId')), input.text('clubId'))
    },

    'POST /gamerQuest/getQuestItemExample': {
      public: ({ input }) => toExample(world, input.must('itemId'), input.flag('isPagination')),
    },
    'GET /gamerQuest/getQuestItemDetail/:itemId': ({ me, input }) =>
      toItemDetail(world, me.gamerId, input.must('itemId')),
    'GET /gamerQuest/getAuditFailureReason/:itemId': ({ me, input }) => {
      const itemId = input.must('itemId')
      const reviewMsg = quests.mustClaim(me.gamerId, itemId).claim.submissions.get(itemId)?.reason
      return { reviewMsg: mustExist(reviewMsg, '没有未通过的审核记录'), questItemId: itemId }
    },
    'POST /gamerQuest/submitQuest': ({ me, input }) => {
      const { item, claim } = quests.mustClaim(me.gamerId, input.must('itemId'))
      const answer = readAnswer(sandbox, me, item, input, claim.submissions.get(item.itemId))
      quests.submit(me.gamerId, item.itemId, answer)
    },
  }
})
