/*
 * Picks the destination for an unmet condition by trying its type, its own url and its linked
 * quest in a fixed order, and ends with a toast if none applies. The popup is closed just on some
 * of these ways.
 */
import type { QuestCondition, QuestConditionItem } from '@/api/quest'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { dorwaneAuth } from '@/utils/session/dorwaneAuth'
import { loginRedirectUtil } from '@/utils/session/loginRedirectUtil'
import { view } from '@/utils/ui/viewUtil'

export const detailLink = (taskId: string) => link('/pagesTask/detail', { taskId })

/** Leads from a quest's unmet conditions to where they can be met. */
export function useConditionLinks(questId: string, closeTaskPopup: () => void) {
  function goCompleteCondition(item: QuestConditionItem, { type }: QuestCondition) {
    // Comes before the url check, so this type leads to the recharge page even if the item has a
    // url; DW and WECHAT give way to one.
    if (type === 'VB') {
      closeTaskPopup()
      return router.goWalletRecharge()
    }
    if (item.url) return router.navigateTo(item.url)
    if (type === 'DW') {
      // Stored before the authorization starts, as that leads away from this quest.
      loginRedirectUtil.saveSourceUrl(detailLink(questId))
      dorwaneAuth.auth(link('/pagesPassport/transferPage'), () => {}, true)
      return closeTaskPopup()
    }
    if (type === 'WECHAT') return router.redirectTo('/pagesMy/setting/accountSecurity')
    if (item.questId) return router.redirectTo(detailLink(item.questId))
    void view.showToast('暂无任务')
  }
  /** Opens the quest that brings a title. */
  function goTaskByTitle(item: QuestConditionItem) {
    if (!item.questId) return
    closeTaskPopup()
    router.navigateTo(detailLink(item.questId))
  }
  return { goCompleteCondition, goTaskByTitle }
}
