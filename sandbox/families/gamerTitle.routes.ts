/*
 * Answers for the title wall, the detail of one title and the choice of the title to wear. Awards
 * and worn titles are kept in world.titles; an award ties a gamer to one level of a title, and
 * both walls and details are made of records for such levels. Points, shares and ranks are worked
 * out anew from the awards on each request.
 */
import type { GamerTitleApi, TitleRecord, TitleWallInfo } from '../../src/api/gamerTitle'
import { formatIfSet } from '../dates'
import { mustExist, Refusal } from '../reply'
import { serve } from '../routes'
import { titleCategories, type Title, type TitleLevel } from '../world/titles.area'

export default serve<GamerTitleApi>(({ world: { titles, gamers } }) => {
  // Levels are compared by identity, so an award must hold the very level object found in its
  // title. Gamers are counted, not awards.
  const holdersOf = (level: TitleLevel) =>
    [...gamers.keys()].filter(gamerId => titles.awardsOf(gamerId).some(held => held.level === level)).length
  // Every award adds its points, so two levels of one title both count.
  const pointsOf = (gamerId: string) => titles.awardsOf(gamerId).reduce((total, { level }) => total + level.points, 0)

  // The level need not be held: without an award the record has no titleRecordId or date, and
  // isShow is false. The percentage is rounded, so 1 holder among 8 gamers gives 13%.
  function toRecord(title: Title, level: TitleLevel, gamerId: string): TitleRecord {
    const award = titles.awardsOf(gamerId).find(held => held.level === level)
    return {
      titleId: title.titleId,
      name: title.name,
      logo: level.logo,
      titleCategoryId: title.categoryId,
      titleCategoryName: titleCategories[title.categoryId],
      titleRecordId: award?.titleRecordId,
      titleLevelIndex: level.index,
      intro: title.intro,
      isShow: !!award && titles.worn.get(gamerId) === award,
      createDt: formatIfSet(award?.createdAt),
      curAchievementPoint: level.points,
      titlePercentage: `${Math.round((holdersOf(level) / gamers.size) * 100)}%`,
    }
  }

  function toWall(gamerId: string): TitleWallInfo {
    const held = new Set(titles.awardsOf(gamerId).map(({ level }) => level))
    const worn = titles.worn.get(gamerId)
    const points = pointsOf(gamerId)
    // Only gamers with strictly fewer points are behind, so ties do not count. The gamer is part
    // of the total but never behind themselves; 3 behind out of 8 gives 37, rounded down.
    const behind = [...gamers.keys()].filter(other => pointsOf(other) < points).length
    // Each title appears once, at the last of its levels that is held, or at its first level when
    // none is. This takes the levels to be listed from lowest to highest.
    return {
      achievementPoints: points,
      exceedRate: Math.floor((behind / gamers.size) * 100),
      titleInfoList: [...titles.all.values()].map(title =>
        toRecord(title, title.levels.findLast(level => held.has(level)) ?? title.levels[0]!, gamerId),
      ),
      showTitle: worn && toRecord(titles.all.get(worn.titleId)!, worn.level, gamerId),
    }
  }
  const mustGamer = (gamerId: string) => mustExist(gamers.get(gamerId), '用户不存在').gamerId

  return {
    'GET /gamerTitleRecord/getGamerTitleInfoForMyTitlePage': ({ me }) => toWall(me.gamerId),
    'POST /gamerTitleRecord/getGamerTitlesInfoForTitleWall': {
      public: ({ input }) => toWall(mustGamer(input.text('gamerId'))),
    },
    'POST /gamerTitleRecord/getTitleDetail': {
      public({ input }) {
        const title = mustExist(titles.all.get(input.text('titleId')), '称号不存在')
        const gamerId = mustGamer(input.text('gamerId'))
        return title.levels.map(level => toRecord(title, level, gamerId))
      },
    },
    'POST /gamerTitleRecord/setShowTitle'({ me: { gamerId }, input }) {
      // The owner is checked before the record is looked up, so naming another gamer gives
      // 'unauthorized' even with a valid record id.
      if (input.must('gamerId') !== gamerId) throw new Refusal('unauthorized', '只能佩戴自己的称号')
      const id = input.must('titleRecordId')
      const award = mustExist(
        titles.awardsOf(gamerId).find(({ titleRecordId }) => titleRecordId === id),
        '你还没有获得这个称号',
      )
      // A gamer wears one title at a time, so a new one replaces the old. Taking off an award that
      // is not the one worn changes nothing.
      if (input.flag('isShow')) titles.worn.set(gamerId, award)
      else if (titles.worn.get(gamerId) === award) titles.worn.delete(gamerId)
    },
  }
})
