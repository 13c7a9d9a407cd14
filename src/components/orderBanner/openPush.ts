import type { StdsrvSessionPush } from '@/api/push'
import { imUtil } from '@/utils/chat/imUtil'
import { queryText } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'
import { isC2cPush, isNewC2cOrder, kindOf } from './pushKinds'

/** Opens what a push is about. `openChat` is the conversation on top, if that is to be taken into account. */
export function openPush(push: StdsrvSessionPush, openChat?: string) {
  if (isC2cPush(push)) openC2cPush(push, openChat)
  else if (kindOf(push).button) enterGroup(push, !!openChat)
}

function enterGroup({ businessID, imGroupId = '', bizCountDownSec }: StdsrvSessionPush, replace: boolean) {
  const cancelQuery = queryText({ type: 'kfcancel', bizCountDownSec: replace ? undefined : bizCountDownSec })
  imUtil.openSrvChat(imGroupId, replace, businessID === 'stdsrv_action_confirm_cancel' ? `&${cancelQuery}` : '')
}

function openC2cPush(push: StdsrvSessionPush, openChat?: string) {
  const { gamerId = '', buttonText, buttonLink } = push
  if (isNewC2cOrder(push)) {
    // Accepting an order doesn't take the seller out of a conversation.
    if (!openChat) imUtil.openC2cSrvChat(gamerId)
  } else if (buttonText) {
    if (buttonLink !== 'enterIm') router.navigateTo(buttonLink)
    else if (openChat !== imUtil.conversationOf(gamerId)) imUtil.openC2cSrvChat(gamerId)
  }
}
