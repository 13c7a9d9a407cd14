import { computed, reactive } from 'vue'
import { onHide, onShow, onUnload } from '@shell/pages'
import type { AcceptOrderConfig } from '@/api/acceptOrder'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'
import { endFirstVisit, finalChoose } from './dispatchChoice'

/** The services that may be dispatched to the seller. Ticks are saved only by a start, so a show doesn't reload them. */
export function useDispatchConfig(onLoaded?: (info: AcceptOrderConfig) => void) {
  const info = useResource(() => http.get('/stdsrv/acceptOrder/getAcceptOrderConfigDetail').then(requireData), {
    onLoaded: loaded => loaded && onLoaded?.(loaded),
  })
  onShow(() => {
    if (info.state === 'failed') void info.refresh()
  })
  onHide(endFirstVisit)
  onUnload(endFirstVisit)

  const gameData = computed(() => info.data?.acceptOrderGames ?? [])
  const selection = computed(() => finalChoose(gameData.value))
  const canAcceptB2c = computed(() => !!selection.value.acceptGames.length && !!selection.value.acceptProducts.length)
  return reactive({ info, gameData, selection, canAcceptB2c })
}

export type DispatchConfig = ReturnType<typeof useDispatchConfig>
