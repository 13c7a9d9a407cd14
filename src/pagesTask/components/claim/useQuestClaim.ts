import { computed, reactive, ref, watch } from 'vue'
import type { QuestClub, QuestCondition, QuestConditionItem, QuestDetail } from '@/api/quest'
import { useAction } from '@/composables/useAction'
import type { Resource } from '@/composables/useResource'
import { isLoginGo } from '@/mixins/basics'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { http } from '@/utils/network/http'
import { isUnanswered, readError } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { dorwaneAuth } from '@/utils/session/dorwaneAuth'
import { loginRedirectUtil } from '@/utils/session/loginRedirectUtil'
import { view } from '@/utils/ui/viewUtil'
import { isUnmet } from './conditionKinds'

const detailLink = (taskId: string) => link('/pagesTask/detail', { taskId })

/** Claims a quest: its conditions, its price, the club that claims it, and the real-name check. */
export function useQuestClaim(questId: string, quest: Resource<QuestDetail>) {
  const checking = useAction()
  const claiming = useAction()

  const taskShow = ref(false)
  const realShow = ref(false)
  const conditions = ref<QuestCondition[]>([])
  const disabled = computed(() => conditions.value.some(isUnmet))
  const price = computed(() => conditions.value.find(({ type }) => type === 'VB')?.itemVos[0]?.conditionName)
  const clubList = computed(() => conditions.value.find(({ type }) => type === 'CLUBLEVEL')?.clubs ?? [])
  /** Chosen in the second step of the popup. */
  const checkClubData = ref<QuestClub>()
  watch(taskShow, isOpen => {
    if (!isOpen) checkClubData.value = undefined
  })
  const closeTaskPopup = () => (taskShow.value = false)

  function isStopped() {
    if (quest.data?.questStatus !== 'STOP') return false
    closeTaskPopup()
    void view.showToast('该任务已下架')
    return true
  }

  function receiveTaskBefore() {
    if (!isLoginGo(detailLink(questId)) || isStopped() || claiming.busy) return
    void checking.run(
      () => http.get('/gamerQuest/getQuestConditionPre/:questId', { questId }),
      ({ data }) => {
        conditions.value = data ?? []
        if (!conditions.value.length) return receiveTask()
        taskShow.value = true
      },
    )
  }

  async function receiveTask() {
    if (isStopped()) return
    if (disabled.value) return void view.showToast('未满足领取条件')
    const needsClub = clubList.value.length > 0 && !checkClubData.value
    await claiming.run(
      async () =>
        needsClub || http.post('/gamerQuest/claimQuest', { questId, ...checkClubData.value }, { showToast: false }),
      async claimed => {
        if (claimed === true) return void (checkClubData.value = clubList.value[0])
        closeTaskPopup()
        await view.showToast('领取成功')
        await quest.refresh()
      },
      {
        confirm: price.value
          ? {
              content: `领取任务需要支付${price.value},是否确认领取?`,
              cancelText: '再想想',
              confirmText: '领取',
            }
          : undefined,
        failed(error) {
          if (readError(error).code?.includes('gamerNotRealNameAuthed')) {
            closeTaskPopup()
            realShow.value = true
            return
          }
          showFailure(error)
          // It may have been claimed, and paid, all the same.
          if (isUnanswered(error)) void quest.refresh()
        },
      },
    )
  }

  /** Leads to where an unmet condition can be met. */
  function goCompleteCondition(item: QuestConditionItem, { type }: QuestCondition) {
    if (type === 'VB') {
      closeTaskPopup()
      return router.goWalletRecharge()
    }
    if (item.url) return router.navigateTo(item.url)
    if (type === 'DW') {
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
  function goRealName() {
    realShow.value = false
    router.navigateTo('/pagesMy/setting/realNameAuth')
  }

  return reactive({
    busy: computed(() => checking.busy || claiming.busy),
    taskShow,
    realShow,
    conditions,
    disabled,
    clubList,
    checkClubData,
    receiveTaskBefore,
    receiveTask,
    goCompleteCondition,
    goTaskByTitle,
    goRealName,
  })
}

export type QuestClaim = ReturnType<typeof useQuestClaim>
