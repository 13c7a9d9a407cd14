import type { QuestListItem } from '../../../src/api/quest'
import type { RecomQuest } from '../../../src/api/recommend'
import type { World } from '../../world'
import { categories, type Quest } from './seeds'

/** Null without an end, 0 after it. */
export const secondsToClaim = ({ clock }: World, { claimEndsAt }: Quest) =>
  claimEndsAt === undefined ? null : clock.secondsUntil(claimEndsAt)

export const toQuestListItem = (world: World, quest: Quest): QuestListItem => ({
  questId: quest.questId,
  code: `RW${quest.gameId}${quest.questId}`,
  title: quest.title,
  categoryName: categories[quest.categoryId],
  gameName: world.games.get(quest.gameId)!.name,
  publisher: quest.publisher ?? '',
  claimEndDt: secondsToClaim(world, quest),
  claimCount: quest.claimCount,
  claimMaxNum: quest.claimMaxNum ?? null,
  qualifyList: quest.conditions,
  rewardSummaryList: quest.rewards,
  rewardLevel: quest.rewardLevel,
  difficultyLevel: quest.difficultyLevel,
})

function toRecomQuest({ games }: World, quest: Quest): RecomQuest {
  const { backgroundImg = '', logo } = games.get(quest.gameId)!
  return {
    questId: quest.questId,
    questTitle: quest.title,
    questRewardSummaryList: quest.rewards,
    questClaimCount: quest.claimCount,
    questClaimMaxNum: quest.claimMaxNum,
    gameBackgroundImg: backgroundImg,
    gameIcon: logo,
  }
}

export const recommendedQuests = (world: World) =>
  world.quests.all.filter(({ isRecommend }) => isRecommend).map(quest => toRecomQuest(world, quest))
