import { computed, reactive, ref } from 'vue'
import type { GamerProSku } from '@/api/gamerPro'
import { useAction } from '@/composables/useAction'
import { isLoginGo } from '@/mixins/basics'
import { queryText } from '@/utils/navigation/link'
import { http } from '@/utils/network/http'

/** A tap on a standard SKU opens its product if the gamer PRO takes orders now, and else offers to remind them. */
export function useSkuChoice(gamerId: string) {
  const checkSrvData = ref<GamerProSku>()
  const srvDetailPopShow = ref(false)
  const reminderQvpShow = ref(false)
  const otherParam = computed(() => {
    const sku = checkSrvData.value
    return sku ? `&${queryText({ skuId: sku.skuId, couponId: sku.couponId || undefined })}` : ''
  })
  const action = useAction()

  function openSrvDetail(sku: GamerProSku) {
    if (!isLoginGo('current', 0)) return
    void action.run(
      () => http.post('/stdsrv/acceptOrder/:gamerId/acceptOrderStatus', { gamerId }),
      ({ data: isAccepting }) => {
        checkSrvData.value = sku
        if (isAccepting) srvDetailPopShow.value = true
        else reminderQvpShow.value = true
      },
      { reads: true },
    )
  }

  const sendReminderQvp = () =>
    action.run(
      () => http.post('/stzAvuze/invite/:gamerId', { gamerId }),
      () => void (reminderQvpShow.value = false),
    )

  return reactive({ checkSrvData, otherParam, srvDetailPopShow, reminderQvpShow, openSrvDetail, sendReminderQvp })
}
