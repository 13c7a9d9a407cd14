import type { QuestApi } from '../../../src/api/quest'
import { paged } from '../../paging'
import { serve } from '../../routes'
import { secondsToClaim, toQuestListItem } from './rows'
import type { Quest } from './seeds'

export default serve<QuestApi>(({ world }) => ({
  'POST /gamerQuest/pageQuestList': {
    public: ({ input }) => {
      const gameId = input.text('gameId')
      const isClosed = (quest: Quest) => Number(secondsToClaim(world, quest) === 0)
      const listed = world.quests.all
        .filter(quest => !gameId || quest.gameId === gameId)
        .sort((a, b) => isClosed(a) - isClosed(b))
      return paged(input, listed, 'questId', quest => toQuestListItem(world, quest))
    },
  },
}))
