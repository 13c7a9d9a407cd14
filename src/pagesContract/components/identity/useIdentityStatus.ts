import { createEventHook } from '@vueuse/core'
import { computed, ref } from 'vue'
import { onShow } from '@shell/pages'
import type { GamerIdentityStatus } from '@/api/authApply'
import { useAction } from '@/composables/useAction'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'
import { requireData } from '@/utils/network/requireData'

/** The user's identity, contract and latest application, read on every show. */
export function useIdentityStatus() {
  const isReading = ref(false)
  /** Starts the signature. It never overlaps a status request, whose reply would be older than the start. */
  const starting = useAction({ changes: () => status.refresh() })
  const isBusy = computed(() => isReading.value || starting.busy)
  const replied = createEventHook<GamerIdentityStatus>()
  const failed = createEventHook()

  const status = useResource(
    async () => {
      isReading.value = true
      try {
        return requireData(await http.get('/authApply/getGamerIdentityStatus'))
      } finally {
        isReading.value = false
      }
    },
    { onLoaded: data => void (data && replied.trigger(data)), onError: () => void failed.trigger() },
  )

  function getGamerIdentityStatus() {
    if (!isBusy.value) void status.refresh()
  }
  onShow(getGamerIdentityStatus)

  // A PRO needs them only to apply again after a rejection.
  const needsFlags = () => !!status.data && (!status.data.isQvp || status.data.status === 'FAIL')
  const prerequisites = useResource(
    () => http.post('/gamerCenter/getGamerIdentityInfo', { isSmrz: true, isConnectDw: true }).then(requireData),
    // Turns true, and so reads again, after each status request.
    { enabled: () => needsFlags() && !isReading.value },
  )

  return { status, prerequisites, starting, isBusy, getGamerIdentityStatus, onReply: replied.on, onFailure: failed.on }
}

export type IdentityStatus = ReturnType<typeof useIdentityStatus>
