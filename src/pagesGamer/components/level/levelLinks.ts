import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'

/** A game's tasks by their reward: "JYZ" is experience. */
export const openTasks = (gameId: string, type: 'JYZ' | 'SF' = 'JYZ') =>
  router.navigateTo(link('/pagesTask/index', { gameId, type }))
