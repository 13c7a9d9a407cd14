import type { QuestListItem } from '@/api/quest'
import { readTime, restoreReadTime } from '@/components/order/readTime'
import { cache } from '@/utils/storage/cache'

interface Entry {
  quest: QuestListItem
  readAt: number
}
const keyOf = (gameId = '') => `task_list_${gameId}`

/** A game's quests as they last came, or those of all games. Their countdowns go on from when they came. */
export const questCache = {
  read(gameId?: string): QuestListItem[] {
    const stored = cache.get<(Entry | undefined)[]>(keyOf(gameId))
    // Storage may hold anything.
    const entries = Array.isArray(stored) ? stored.filter(entry => !!entry?.quest) : []
    return entries.map(({ quest, readAt }) => {
      restoreReadTime(quest, readAt)
      return quest
    })
  },
  write: (gameId: string | undefined, quests: QuestListItem[]) =>
    cache.set(
      keyOf(gameId),
      quests.map((quest): Entry => ({ quest, readAt: readTime(quest) })),
    ),
}
