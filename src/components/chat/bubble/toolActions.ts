import { copyText } from '@shell/device'
import type { ChatMessage } from '@/api/chat'
import { bus } from '@/utils/bus'
import { serverNow } from '@/utils/time/serverTime'
import { view } from '@/utils/ui/viewUtil'
import { showSendFailure } from '../composer/sendFailure'
import { keysToNames } from '../emoji/emojiNames'
import type { Chat } from '../model/chat'
import { abstractOf, canForward } from '../model/message'

const REVOKE_SECONDS = 120

export interface ToolAction {
  key: 'copy' | 'at' | 'quote' | 'revoke' | 'forward' | 'multipleSelect'
  caption: string
  run(): unknown
}

/** What a long press on a message offers. */
export function toolActions(message: ChatMessage, chat: Chat, isCusetomer = false): ToolAction[] {
  if (message.hasRiskContent || message.isRevoked) return []
  const { type, flow, from, nick, time, ID } = message
  const isPlain = canForward(message)
  const isRecent = serverNow() - time * 1000 < REVOKE_SECONDS * 1000
  const isForwardable = isPlain && chat.can('forward')
  // Only a composer handles this action, and without one there is nowhere to put a quote or a mention.
  const canWrite = chat.can('reEdit')
  const actions: (ToolAction | false)[] = [
    type === 'TIMTextElem' && {
      key: 'copy',
      caption: '复制',
      run: async () => view.showToast((await copyText(keysToNames(abstractOf(message)))) ? '复制成功' : '复制失败'),
    },
    canWrite &&
      chat.isGroup &&
      flow === 'in' && {
        key: 'at',
        caption: '提醒',
        run: () => bus.emit('lang_tap_at_user', { id: from, label: `${nick} ` }),
      },
    canWrite && isPlain && !isCusetomer && { key: 'quote', caption: '引用', run: () => (chat.quoteMessage = message) },
    isPlain &&
      flow === 'out' &&
      isRecent &&
      !!chat.revoke && { key: 'revoke', caption: '撤回', run: () => chat.revoke?.(message).catch(showSendFailure) },
    isForwardable && { key: 'forward', caption: '转发', run: () => chat.act('forward', [message], false) },
    isForwardable && { key: 'multipleSelect', caption: '多选', run: () => (chat.selection = new Set([ID])) },
  ]
  return actions.filter(action => !!action)
}
