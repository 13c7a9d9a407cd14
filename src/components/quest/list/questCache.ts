import type { QuestListItem } from '@/api/quest'
import { cache } from '@/utils/storage/cache'
import { readTime, restoreReadTime } from '@/utils/time/readTime'

interface Entry {
  quest: QuestListItem
  readAt: number
}
const keyOf = (gameId = '') => `task_list_${gameId}`

/** A game's quests as they last came, or those of all games. Their countdowns go on from when they came. */
export const questCache = {
  read(gameId?: string): QuestListItem[] {
    // Storage may hold anything.
    return [cache.get<(Entry | undefined)[]>(keyOf(gameId))].flat().flatMap(entry => {
      if (!entry?.quest) return []
      restoreReadTime(entry.quest, entry.readAt)
      return entry.quest
    })
  },
  write: (gameId: string | undefined, quests: QuestListItem[]) =>
    cache.set(
      keyOf(gameId),
      quests.map((quest): Entry => ({ quest, readAt: readTime(quest) })),
    ),
}
