import { storage } from '@shell/storage'
import { serviceOrderApi } from '@/components/service/serviceOrderApi'
import { useAction } from '@/composables/useAction'
import { useResource } from '@/composables/useResource'
import { storeKeys } from '@/config/constants'
import { http } from '@/utils/network/http'
import { readError } from '@/utils/network/readError'
import { requireData } from '@/utils/network/requireData'
import { useLoadingIndicator } from '../detail/useLoadingIndicator'

interface Options {
  enabled?: () => boolean
  /** The product was taken down. */
  onGone?: () => void
}

const getPromiseData = () => http.get('/stdsrv/product/getProductEnsure')

/** A standard service with the platform's guarantee, and the action that starts its consultation. */
export function useProduct(productId: () => string, { enabled, onGone }: Options = {}) {
  const getData = () => serviceOrderApi.getSrvProductInfo(productId()).then(requireData)
  const product = useResource(getData, {
    key: productId,
    enabled,
    onError(error) {
      if (readError(error).code !== 'data_not_found') return
      // The service list drops this card when it is shown again.
      storage.set(storeKeys.STDSRV_NOT_FOUND, productId())
      onGone?.()
    },
    onLoaded() {
      if (promiseInfo.state === 'failed') void promiseInfo.refresh()
    },
  })
  const promiseInfo = useResource(getPromiseData, { enabled })
  useLoadingIndicator(product, enabled)

  const action = useAction()
  const getConsultGroupId = (openChat: (groupId: string) => void) =>
    action.run(
      () => serviceOrderApi.createConsulting({ productId: productId() }),
      ({ data: groupId }) => (groupId ? { go: () => openChat(groupId) } : undefined),
      { loading: '' },
    )

  return { product, promiseInfo, getConsultGroupId }
}
