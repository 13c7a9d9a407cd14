import type {
  QuestCondition,
  QuestDetail,
  QuestItemDetail,
  QuestItemExample,
  QuestListItem,
  QuestPhase,
  QuestRewardSummary,
} from '../../../src/api/quest'
import type { RecomQuest } from '../../../src/api/recommend'
import type { World } from '../../world'
import { isMet } from './quests'
import {
  givesTitle,
  itemsOf,
  rewardsOf,
  type Claim,
  type Claimant,
  type Condition,
  type Item,
  type Quest,
  type Reward,
} from './records'
import { categories } from './seeds'

export const toSummary = ({ rewardType, rewardTypeName, des, showValue, fileImg }: Reward): QuestRewardSummary => ({
  rewardType,
  rewardTypeName,
  des,
  showValue,
  fileImg,
})

export const codeOf = ({ gameId, questId }: Quest) => `RW${gameId}${questId}`

/** What a quest has in every place; its times are null without one, and 0 after it. */
function toHead({ clock, games }: World, quest: Quest) {
  const secondsTo = (time?: number) => (time === undefined ? null : clock.secondsUntil(time))
  return {
    questId: quest.questId,
    code: codeOf(quest),
    title: quest.title,
    categoryName: categories[quest.categoryId]!,
    gameName: games.get(quest.gameId)!.name,
    claimEndDt: secondsTo(quest.claimEndsAt),
    deliveryStartDt: secondsTo(quest.deliveryStartsAt),
    deliveryEndDt: secondsTo(quest.deliveryEndsAt),
  }
}

export const toQuestListItem = (world: World, quest: Quest): QuestListItem => ({
  ...toHead(world, quest),
  publisher: quest.publisher ?? '',
  claimCount: quest.claimCount,
  claimMaxNum: quest.claimMaxNum ?? null,
  qualifyList: quest.conditions.flatMap(({ items }) => items.map(({ name }) => name)),
  rewardSummaryList: rewardsOf(quest).map(toSummary),
  rewardLevel: quest.rewardLevel,
  difficultyLevel: quest.difficultyLevel,
})

function toRecomQuest({ games }: World, quest: Quest): RecomQuest {
  const { backgroundImg = '', logo } = games.get(quest.gameId)!
  return {
    questId: quest.questId,
    questTitle: quest.title,
    questRewardSummaryList: rewardsOf(quest).map(toSummary),
    questClaimCount: quest.claimCount,
    questClaimMaxNum: quest.claimMaxNum,
    gameBackgroundImg: backgroundImg,
    gameIcon: logo,
  }
}

export const recommendedQuests = (world: World) =>
  world.quests.all.filter(({ isRecommend }) => isRecommend).map(quest => toRecomQuest(world, quest))

const statusNames: Record<NonNullable<QuestDetail['questStatus']>, string> = {
  WAIT_CLAIM: '待领取',
  CLAIM_EXPIR: '领取已结束',
  INPROG: '进行中',
  FINISH: '已完成',
  EXPIR: '已结束',
  STOP: '已下架',
}
const buttonNames: Record<NonNullable<QuestPhase['taskBtu']>, string> = {
  CLAIM_QUEST: '领取任务',
  BEFORE_DELIVERY_START: '未到交付时间',
  WAIT_FINISH_LAST_PHASE: '请先完成上一阶段',
  WAIT_SUBMIT: '待提交',
  SUBMIT: '审核中',
  WAIT_SEND_REWARD: '奖励发放中',
  AWARDED: '奖励已发放',
}

export function toQuestDetail(world: World, quest: Quest, claim?: Claim): QuestDetail {
  const { phaseStateOf, statusOf, submitStatusOf } = world.quests
  const questStatus = statusOf(quest, claim)
  return {
    ...toHead(world, quest),
    gameId: quest.gameId,
    questStatus,
    questStatusName: statusNames[questStatus],
    content: quest.content,
    isDeliverInOrder: quest.isInOrder,
    questPhaseDetailVoList: quest.phases.map((phase): QuestPhase => {
      const taskBtu = phaseStateOf(quest, phase, claim)
      const rewards = claim?.rewarded.get(phase)
      return {
        phaseId: phase.phaseId,
        phaseName: phase.phaseName,
        isRewardFinish: !!rewards,
        questRewardList: (rewards ?? phase.rewards).map(({ rewardType, rewardTypeName, des, fileImg }) => ({
          rewardType,
          rewardName: rewardTypeName,
          des,
          fileImg,
        })),
        questItemList: phase.items.map(({ itemId, title }) => ({
          itemId,
          questId: quest.questId,
          title,
          submitStatus: submitStatusOf(quest, phase, itemId, claim),
        })),
        taskBtu,
        taskBtuName: taskBtu && buttonNames[taskBtu],
      }
    }),
  }
}

/** `clubUrl`: where clubs are founded and grow. */
export const toCondition = (condition: Condition, by: Claimant, clubUrl: string): QuestCondition => ({
  type: condition.type,
  satisfyType: condition.isAny ? 'ANY' : 'ALL',
  itemVos: condition.items.map(({ name, isMet, url, questId, titleId, titleLogo }) => ({
    conditionName: name,
    isSatisfy: isMet(by),
    url: condition.clubsOf ? clubUrl : url,
    questId: titleId ? by.world.quests.all.find(quest => givesTitle(quest, titleId))?.questId : questId,
    titleLogo,
  })),
  clubs: isMet(condition, by)
    ? condition.clubsOf?.(by).map(({ clubId, clubName, clubLevel, clubAvatar }) => ({
        clubId,
        clubName,
        clubLevel: `${clubLevel}级`,
        clubAvatar,
      }))
    : undefined,
})

const toItemHead = ({ title, description, type, minNum, maxNum }: Item) => ({
  title,
  description,
  type,
  minNum,
  maxNum,
})

export function toExample({ quests }: World, itemId: string, isPagination: boolean): QuestItemExample {
  const { quest, item } = quests.mustItem(itemId)
  const all = itemsOf(quest)
  const at = all.indexOf(item)
  return {
    ...toItemHead(item),
    imagePaths: item.examples,
    ...(isPagination && {
      pageNum: at + 1,
      totalCount: all.length,
      prevItemId: all[at - 1]?.itemId,
      nextItemId: all[at + 1]?.itemId,
    }),
  }
}

export function toItemDetail({ quests }: World, gamerId: string, itemId: string): QuestItemDetail {
  const { quest, item, claim } = quests.mustClaim(gamerId, itemId)
  const { text, files = [], chosen = [] } = claim.submissions.get(itemId) ?? {}
  const hasFiles = ['IMG', 'VIDEO', 'FILE'].includes(item.type)
  return {
    itemId,
    questId: quest.questId,
    ...toItemHead(item),
    content: item.type === 'TXT' ? text : undefined,
    itemsContentVos: hasFiles ? files : undefined,
    optionContentVos: item.options?.map(({ option, txt, img }) => ({
      option,
      txt,
      img,
      isChecked: chosen.includes(option),
    })),
  }
}
