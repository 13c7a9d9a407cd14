import type { Ref } from 'vue'
import type { RelationGamerRow } from '@/api/relation'
import { useBusEvent } from '@/composables/useBusEvent'
import { useRowChanges } from '@/composables/useRowChanges'
import { sameId } from '@/utils/sameId'

/** Shows at once in a list of fans whom the user follows back, there or on the fan's home page. */
export function useFanRows(rows: Ref<RelationGamerRow[]>) {
  const change = useRowChanges(rows)
  useBusEvent('update_post_follow', (gamerId, isFollow) =>
    change(() => {
      const fan = rows.value.find(({ gamerTargetId }) => sameId(gamerTargetId, gamerId))
      if (fan) fan.followStatus = isFollow ? 'mutual' : 'single'
    }),
  )
}
