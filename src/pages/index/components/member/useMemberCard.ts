import { ref, shallowRef, watch } from 'vue'
import { onShow } from '@shell/pages'
import type { MvUnionCardInfo } from '@/api/member'
import { currentUser } from '@/mixins/basics'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'
import { readError } from '@/utils/network/readError'

/** The user's member card for a game. Undefined while it is unknown; a failure is silent and keeps what is shown. */
export function useMemberCard(gameId: () => string) {
  const memberData = shallowRef<MvUnionCardInfo>()
  /** The first answer is still to come. */
  const isAwaited = ref(true)
  const request = latest(() =>
    http.get('/morvane/getMemberUnionCardInfo/:gameId', { gameId: gameId() }, { showToast: false }),
  )

  async function getData() {
    try {
      memberData.value = (await request()).data ?? memberData.value
    } catch (error) {
      const { code } = readError(error)
      if (code === 'mv_bind_require' || code === 'invalidticket') memberData.value = { isBind: false }
      else console.error('获取会员信息失败', code)
    }
    isAwaited.value = false
  }

  watch(
    [gameId, () => currentUser.value?.gamerId],
    () => {
      memberData.value = undefined
      isAwaited.value = true
      void getData()
    },
    { immediate: true },
  )
  // The user may come back from binding the account or buying a card.
  onShow(getData)

  return { memberData, isAwaited }
}
