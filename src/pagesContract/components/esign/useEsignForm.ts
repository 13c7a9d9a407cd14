import { reactive, ref } from 'vue'
import type { AuthFormGame } from '@/api/authApply'
import type { Id } from '@/api/common'
import type { EsignFormItem } from '@/api/esign'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import type { IdentityStatus } from '../identity/useIdentityStatus'
import type { EsignProgress } from './useEsignProgress'

export const isEditable = ({ type }: EsignFormItem) => ['text', 'textarea', 'address'].includes(type)

/** The data that a contract is made out with, and the request that starts it. */
export function useEsignForm({ starting, isBusy, getGamerIdentityStatus, onReply }: IdentityStatus, progress: EsignProgress) {
  const showFormPopup = ref(false)
  const esignFormItemList = ref<EsignFormItem[]>([])
  let checkGameId: Id = ''

  // Every return from the background brings a new list, which must not erase what was typed.
  onReply(() => {
    const typed = new Map(esignFormItemList.value.filter(isEditable).map(({ name, value }) => [name, value]))
    esignFormItemList.value = (progress.esignInfo?.esignFormItemList ?? []).map(item => ({
      ...item,
      value: (isEditable(item) && typed.get(item.name)) || item.value,
    }))
  })

  // A contract was started after all, or in another tab.
  onReply(() => {
    const esignStatus = progress.esignInfo?.esignStatus
    if (esignStatus !== 'INIT' && esignStatus !== 'PENDING' && esignStatus !== 'FINISH') return
    if (showFormPopup.value) progress.waitEsignResult()
    showFormPopup.value = false
  })

  function signFor({ gameId }: AuthFormGame) {
    checkGameId = gameId
    showFormPopup.value = true
  }

  async function esignStart(formList: EsignFormItem[]) {
    const missing = formList.find(({ value }) => !value?.trim())
    if (missing) return void view.showToast(`请填写${missing.name}`)
    if (!formList.length || isBusy.value) return
    await starting.run(
      () => http.post('/esign/start', { templateCode: 'KTPROAGR', formList, gameId: checkGameId }),
      () => {
        showFormPopup.value = false
        progress.showPreparing()
      },
    )
    // It failed, but perhaps only its response was lost. The server would then refuse every retry.
    if (showFormPopup.value) getGamerIdentityStatus()
  }

  return reactive({ showFormPopup, esignFormItemList, signFor, esignStart })
}
