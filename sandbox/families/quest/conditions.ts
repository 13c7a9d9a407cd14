import { levelOf } from '../../world/levels'
import { proIdentityOf } from '../../world/proIdentity'
import type { Claimant, Condition } from './records'

type Item = Condition['items'][number]
const condition = (type: Condition['type'], ...items: Item[]): Condition => ({ type, items })

const accountOf = ({ world, gamerId }: Claimant) => world.accounts.get(gamerId)!
const gamerOf = ({ world, gamerId }: Claimant) => world.gamers.get(gamerId)!
const hasTitle = (titleId: string) => (by: Claimant) =>
  by.world.titles.awardsOf(by.gamerId).some(award => award.titleId === titleId)
const hasFinished = (questId: string) => (by: Claimant) => {
  const { statusOf, claimOf, must } = by.world.quests
  return statusOf(must(questId), claimOf(by.gamerId, questId)) === 'FINISH'
}

export const anyOf = (given: Condition): Condition => ({ ...given, isAny: true })

export const titles = (...all: [name: string, titleId: string, logo: string][]) =>
  condition(
    'TITLE',
    ...all.map(([name, titleId, titleLogo]) => ({ name, titleLogo, titleId, isMet: hasTitle(titleId) })),
  )
export const wechat = condition('WECHAT', { name: '绑定微信', isMet: by => !!accountOf(by).linkedAccounts.wechat })
export const partnerClub = condition('DW', {
  name: '绑定Dorwane账号',
  isMet: by => !!accountOf(by).linkedAccounts.club,
})
export const supplies = (questId: string) =>
  condition('HLB', { name: '持有补给箱', questId, isMet: hasFinished(questId) })
export const clubLevel = (gameId: string, level: number): Condition => {
  const clubsOf = ({ world, gamerId }: Claimant) =>
    world.clubs.all.filter(club => club.founderId === gamerId && club.gameId === gameId && club.clubLevel >= level)
  return {
    ...condition('CLUBLEVEL', { name: `俱乐部达到${level}级`, isMet: by => clubsOf(by).length > 0 }),
    clubsOf,
  }
}
export const gameLevel = (gameId: string, level: number) =>
  condition('EXPLEVEL', {
    name: `游戏等级达到${level}级`,
    url: `/pagesTask/index?gameId=${gameId}&type=JYZ`,
    isMet({ world, gamerId }) {
      const progress = world.levels.inGame(gamerId, gameId)
      return !!progress && levelOf(progress) >= level
    },
  })
export const phone = condition('OS', { name: '使用iOS设备', isMet: ({ platform }) => platform === 'ios' })
export const identities = anyOf(
  condition(
    'GAMERIDENTITY',
    { name: 'PRO玩家', url: '/pagesContract/index', isMet: by => proIdentityOf(by.world, gamerOf(by)).isQvp },
    { name: '签约PRO', url: '/pagesContract/index', isMet: by => proIdentityOf(by.world, gamerOf(by)).isSign },
  ),
)
export const signature = condition('GAMER', {
  name: '写好个性签名',
  url: '/pagesMy/editProfile',
  isMet: by => !!gamerOf(by).signature,
})
export const quests = (...all: [name: string, questId: string][]) =>
  condition('QUEST', ...all.map(([name, questId]) => ({ name, questId, isMet: hasFinished(questId) })))
export const price = (coins: number): Condition => ({
  ...condition('VB', {
    name: `${coins}V币`,
    isMet: ({ world, gamerId }) => world.ledger.coins(gamerId) >= coins * 100,
  }),
  price: coins * 100,
})
