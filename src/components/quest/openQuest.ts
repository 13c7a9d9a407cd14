import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'

export const openQuest = ({ questId }: { questId: string }) =>
  router.navigateTo(link('/pagesTask/detail', { taskId: questId }))
