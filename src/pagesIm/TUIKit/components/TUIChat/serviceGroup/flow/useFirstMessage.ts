import { isOnTop, usePage } from '@shell/pages'
import { useBusEvent } from '@/composables/useBusEvent'
import { http } from '@/utils/network/http'
import { processError } from '@/utils/network/processError'
import type { GroupSession } from './groupSession'

/** Tells the server when the customer first writes in a consultation. */
export function useFirstMessage(group: GroupSession) {
  const page = usePage()
  let isRecorded = false

  useBusEvent('record-send-msg', function recordFirstMessage() {
    if (isRecorded || !isOnTop(page) || group.info?.customerIsSendMsg !== false) return
    isRecorded = true
    http
      .post('/stdsrv/order/recordSendMsg/:imGroupId', { imGroupId: group.imGroupId }, { showToast: false })
      .catch((error: unknown) => {
        isRecorded = false
        processError(error)
      })
  })
}
