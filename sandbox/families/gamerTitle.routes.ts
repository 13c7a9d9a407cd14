import type { GamerTitleApi, TitleLevelRecord } from '../../src/api/gamerTitle'
import { formatIfSet } from '../dates'
import { mustExist } from '../reply'
import { serve } from '../routes'

export default serve<GamerTitleApi>(({ world: { titles, gamers } }) => ({
  'POST /gamerTitleRecord/getTitleDetail': {
    public({ input }) {
      const { titleId, name, levels } = mustExist(titles.all.get(input.text('titleId')), '称号不存在')
      const { gamerId } = mustExist(gamers.get(input.text('gamerId')), '用户不存在')
      return levels.map((level): TitleLevelRecord => {
        const award = titles.awardsOf(gamerId).find(held => held.level === level)
        return {
          titleId,
          name,
          titleLevelIndex: level.index,
          logo: level.logo,
          curAchievementPoint: level.points,
          titleRecordId: award?.titleRecordId,
          createDt: formatIfSet(award?.createdAt),
        }
      })
    },
  },
}))
