import { promiseTimeout } from '@vueuse/core'
import { useAction } from '@/composables/useAction'
import { currentUser } from '@/mixins/basics'
import { router } from '@/utils/navigation/routerUtil'
import { setTeenMode } from '@/utils/session/teenMode'

const TOAST_SEEN = 500

/** Switches youth mode once the server has agreed, and then opens its page anew. */
export function useTeenSwitch() {
  const action = useAction()
  return (on: boolean, request: (gamerId: string) => Promise<unknown>, toast: () => void) => {
    const gamerId = String(currentUser.value!.gamerId)
    return action.run(
      () => request(gamerId).then(() => setTeenMode(on, gamerId)),
      () => {
        toast()
        const open = on ? router.redirectTo : router.clearTo
        return { shown: promiseTimeout(TOAST_SEEN), go: () => open('/pagesMy/setting/teenageMode') }
      },
      { loading: '' },
    )
  }
}
