import { reactive, ref } from 'vue'
import type { AuthFormGame } from '@/api/authApply'
import type { Id } from '@/api/common'
import type { EsignFormItem, EsignStatus } from '@/api/esign'
import { http } from '@/utils/network/http'
import { view } from '@/utils/ui/viewUtil'
import type { IdentityStatus } from '../identity/useIdentityStatus'
import type { EsignProgress } from './useEsignProgress'

const STARTABLE: EsignStatus[] = ['INIT_START', 'NEED_RESIGN', 'FAIL']

export const isEditable = ({ type }: EsignFormItem) => ['text', 'textarea', 'address'].includes(type)

/** The contract form's data, and the request that starts the signing. */
export function useEsignForm({ starting, isBusy, onReply }: IdentityStatus, progress: EsignProgress) {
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

  // Nothing is left to start: a contract exists by now, or signing has been barred.
  onReply(() => {
    const esignStatus = progress.esignInfo?.esignStatus
    if (!showFormPopup.value || STARTABLE.some(status => status === esignStatus)) return
    showFormPopup.value = false
    progress.waitEsignResult()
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
  }

  return reactive({ showFormPopup, esignFormItemList, signFor, esignStart })
}
