import { computed, reactive, ref } from 'vue'
import type { C2cSku } from '@/api/c2cSku'
import { sendChatMessages } from '@/components/chat/composer/sendMessage'
import { sameId } from '@/utils/sameId'
import type { ImChatPage } from '../page/chatPage'

/** What the partner of a one-to-one chat sells, and which of it the chat puts forward. */
export function useC2cServices(page: ImChatPage) {
  const { chat, services } = page
  const closedC2cBottomSku = ref(false)
  const isChosen = ({ skuId }: C2cSku) => sameId(skuId, page.query.skuId)
  /** The service that the chat was opened for. */
  const chosen = computed(() => services.data?.skus.find(isChosen))

  function sendC2cSkuInfoMessage(sku: C2cSku) {
    closedC2cBottomSku.value = true
    const data = JSON.stringify({ businessID: 'c2c_sku_info', ...sku })
    const payload = { data, description: `${sku.productName}-${sku.name}`, extension: '' }
    sendChatMessages([{ type: 'TIMCustomElem', payload }], chat)
  }

  return reactive({
    /** The chosen service, until the user has sent or dismissed it. */
    skuInfoData: computed(() => (closedC2cBottomSku.value ? undefined : chosen.value)),
    closedC2cBottomSku,
    /** What the top of the chat offers. The chosen service is among it, recommended or not. */
    offers: computed(() =>
      chosen.value && !page.offers.some(isChosen) ? [chosen.value, ...page.offers] : page.offers,
    ),
    srvNum: computed(() => (page.otherInfo?.isSignQvp && services.data?.skus.length) || 0),
    sendC2cSkuInfoMessage,
  })
}
