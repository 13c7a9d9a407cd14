import type { RedPacketCurrency } from '@/api/redPacket'
import { useAction, type Handler } from '@/composables/useAction'
import { hasCodePart } from '@/utils/network/readError'
import { showFailure } from '@/utils/network/showFailure'
import { view } from '@/utils/ui/viewUtil'
import { redPacketsOf } from './currencies'
import { redPacketStatus } from './redPacketStatus'

interface Opening {
  currency: RedPacketCurrency
  redPackId: string
  /** Once the user has a share, also one taken before. */
  showDetail: () => void
  /** Handles any other refusal, in place of `showFailure`. */
  refused?: Handler<unknown>
}

/** Takes the user's share of a red packet. */
export function useOpening() {
  const action = useAction()

  function open({ currency, redPackId, showDetail, refused = showFailure }: Opening) {
    function received() {
      redPacketStatus.set(redPackId, 'isReceived')
      return { go: showDetail }
    }
    return action.run(
      () => redPacketsOf[currency].open(redPackId),
      ({ data }) => (data ? received() : void view.showToast('领取失败')),
      {
        loading: '红包开启中',
        failed: error => (hasCodePart(error, 'RECEIVE_ALREADY') ? received() : refused(error)),
      },
    )
  }
  return { action, open }
}
