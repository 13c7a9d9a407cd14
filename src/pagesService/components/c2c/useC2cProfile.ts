import { watch } from 'vue'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'
import type { GamerPro } from '../gamerPro/useGamerPro'

/** A gamer PRO's services and reviews. They come with the profile, not after it, and are read again with it. */
export function useC2cProfile({ gamerId, detail }: GamerPro) {
  const enabled = () => !!gamerId
  const services = useResource(() => http.get('/c2c/sku/gamerSkuList/:gamerId', { gamerId }).then(requireData), {
    enabled,
  })
  const comments = useResource(
    async () => ({ data: (await http.get('/c2c/gamer/:gamerId/lastComment', { gamerId })).data ?? [] }),
    { enabled },
  )
  const tags = useResource(() => http.get('/c2c/comment/tag/top3Tags/:gamerId', { gamerId }), {
    enabled: () => !!comments.data?.length,
  })
  watch(
    () => detail.data,
    (_, before) => {
      if (before) void Promise.all([services.refresh(), comments.refresh(), tags.refresh()])
    },
  )
  return { services, comments, tags }
}

export type C2cProfile = ReturnType<typeof useC2cProfile>
