import { DAY, HOUR } from '../../clock'
import { defineArea } from '../area'
import { EMPTY_GAME } from '../games'
import { createRandom } from '../random'
import { createLevels, levelOf, type Levels } from '.'

declare module '../area' {
  interface Areas {
    levels: Levels
  }
}

const sources = [
  '完成任务「每日登录」',
  '完成任务「发布一条动态」',
  '完成任务「和好友组队三局」',
  '完成限时任务「在周末活动期间通关任意高难度副本并上传结算截图」',
  '完成任务「写一篇游戏评价」',
]

/** Experience by game. The first player has the top level, ordinary ones and a level 0; 20003 has the top level too; 20005 has nothing. */
const chosen: Record<string, Record<string, number>> = {
  20001: { 1001: 2860, 1002: 10_400, 1003: 720, 1006: 330, 1009: 40 },
  20003: { 1001: 12_600, 1004: 1900 },
  20005: {},
}

export default defineArea('levels', ({ clock, gamers, games }) => {
  const levels = createLevels(clock)
  const released = [...games.keys()].filter(gameId => gameId !== EMPTY_GAME)

  for (const { gamerId } of gamers.values()) {
    const random = createRandom(Number(gamerId))
    const totals =
      chosen[gamerId] ??
      Object.fromEntries(random.some(released, random.between(1, 4)).map(id => [id, random.between(6, 520) * 10]))

    for (const [gameId, total] of Object.entries(totals)) {
      const count = Math.min(Math.ceil(total / 60), gamerId in chosen ? 45 : 4)
      const share = Math.floor(total / count / 10) * 10
      for (let left = count; left > 0; left--) {
        const exp = left === count ? total - share * (count - 1) : share
        levels.gain(gamerId, gameId, exp, random.one(sources), clock.now() - left * DAY - random.between(0, 12 * HOUR))
      }
    }
    for (const progress of levels.of(gamerId).filter(levelOf).slice(0, 2)) levels.wear(gamerId, progress)
  }
  return levels
})
