/*
 * Serves the levels that gamers reach in games through experience: lists of them, wearing and
 * taking them off, the growth record, and games still to be lit. The state is held in
 * world.levels, and the handlers look up a gamer's progress there and shape it into rows. Some
 * answers are public, while whatever changes the worn levels acts on the caller's own progress.
 */
import type { GamerGameLevel, GamerLevelApi, RecommendedLightGame } from '../../../src/api/gamerLevel'
import { formatDateTime } from '../../dates'
import { inputOf } from '../../input'
import { paged } from '../../paging'
import { mustExist, mustLogin } from '../../reply'
import { serve } from '../../routes'
import type { Game, Gamer } from '../../world'
import { EMPTY_GAME } from '../../world/games'
import { levelLogo, levelOf, nextExpOf, REQUIRED_EXP, type Progress } from '../../world/levels'

const toGamerInfo = ({ avatar, nickName }: Gamer) => ({ gamerAvatar: avatar, gamerName: nickName })

export default serve<GamerLevelApi>(({ world }) => {
  const { gamers, games, levels } = world

  // The search covers only the caller's own levels, so another gamer's achievementId is refused
  // just like an unknown one.
  const mustOwn = (me: Gamer, id: string) =>
    mustExist(
      levels.of(me.gamerId).find(({ achievementId }) => achievementId === id),
      '等级不存在',
    )

  // The progress must belong to a game in the catalogue, as the lookup is not checked. isShow
  // compares by identity, so it relies on wornBy returning the same Progress objects as the other
  // lookups.
  function toLevel(gamerId: string, progress: Progress): GamerGameLevel {
    const { achievementId, gameId, totalExp } = progress
    const { logo, name } = games.get(gameId)!
    return {
      achievementId,
      gameId,
      gameLogo: logo,
      gameName: name,
      levelIndex: levelOf(progress),
      totalExp,
      nextLevelIndexExpRequired: nextExpOf(totalExp),
      isShow: levels.wornBy(gamerId).includes(progress),
    }
  }

  // The number is that of gamers with any progress in the game, whatever their level, and is found
  // by going through all gamers for each row.
  const toRecommended = ({ gameId, logo, name }: Game): RecommendedLightGame => ({
    gameId,
    gameLogo: logo,
    gameName: name,
    lightGamerNumStr: String([...gamers.keys()].filter(gamerId => levels.inGame(gamerId, gameId)).length),
  })

  function toLevelInfo(me: Gamer, gameId: string) {
    const progress = levels.inGame(me.gamerId, gameId)
    // Both missing progress and level 0 leave levelLogo undefined. Missing progress also counts as
    // 0 experience, from which nextExp is then worked out.
    const level = progress && levelOf(progress)
    const currentExp = progress?.totalExp ?? 0
    return {
      ...toGamerInfo(me),
      levelLogo: level ? levelLogo(level) : undefined,
      currentExp,
      nextExp: nextExpOf(currentExp),
    }
  }

  return {
    'POST /gamerExp/getGamerLevelList': {
      public({ me, input }) {
        const asked = input.text('gamerId')
        // With a gamerId anybody may look at that gamer's levels; without one the caller's own are
        // meant, which needs a login.
        const gamer = asked ? mustExist(gamers.get(asked), '用户不存在') : mustLogin(me)
        const toRow = (progress: Progress) => toLevel(gamer.gamerId, progress)
        return {
          gamerInfo: toGamerInfo(gamer),
          gamerLevels: levels
            .of(gamer.gamerId)
            .map(toRow)
            .sort((a, b) => b.totalExp - a.totalExp),
          showGamerLevels: levels.wornBy(gamer.gamerId).map(toRow),
        }
      },
    },
    'POST /gamerExp/setShowGamerLevel/:achievementId': ({ me, input }) => {
      levels.wear(me.gamerId, mustOwn(me, input.must('achievementId')))
      return true
    },
    'POST /gamerExp/removeShowGamerLevel/:achievementId': ({ me, input }) => {
      levels.takeOff(me.gamerId, mustOwn(me, input.must('achievementId')))
      return true
    },
    'POST /gamerExp/pageExpDetail': ({ me, input }) => {
      // A game without progress gives an empty page, not a refusal. Gains are stored oldest first,
      // and the copy keeps reverse, which works in place, from turning the stored record around.
      const gains = levels.inGame(me.gamerId, input.must('gameId', '请选择游戏'))?.gains ?? []
      return paged(input, [...gains].reverse(), 'id', ({ source, exp, createdAt }) => ({
        source,
        exp,
        createDt: formatDateTime(createdAt),
      }))
    },

    'POST /game/pagedQueryRecommendLightGames': ({ me, input }) => {
      const unlit = [...games.values()].filter(
        ({ gameId }) => gameId !== EMPTY_GAME && !levels.inGame(me.gamerId, gameId),
      )
      // This request names its page number pagesNum, so an input with the name pageNum is built
      // for paged.
      const page = { pageNum: input.number('pagesNum'), pageSize: input.number('pageSize') }
      return paged(inputOf(page), unlit, 'gameId', toRecommended)
    },
    'GET /gamer/getGamerLevelAndExpForGame/:gameId': {
      public({ me, input }) {
        const { gameId, name } = mustExist(games.get(input.must('gameId')), '游戏不存在')
        // An anonymous caller gets the game's level table but no gamerLevelInfo. Levels count from
        // 1, so the first entry of REQUIRED_EXP goes with levelLogo(1).
        return {
          gameName: name,
          gamerLevelInfo: me && toLevelInfo(me, gameId),
          levelInfos: REQUIRED_EXP.map((requireExp, i) => ({ levelLogo: levelLogo(i + 1), requireExp })),
        }
      },
    },
  }
})
