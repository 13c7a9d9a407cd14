import { nextTick, onScopeDispose, shallowReactive } from 'vue'
import type { ChatMessage } from '@/api/chat'

/**
 * What one part of a chat page asks of another: a card of the purchase sheet, the header of the service flow. Unlike
 * global events, these never reach another chat page. A feature adds its own in its own file:
 *
 *   declare module '@/components/chat/model/actions' {
 *     interface ChatActions {
 *       seeVoucher: (card: C2cProofCard) => void
 *     }
 *   }
 */
export interface ChatActions {
  scrollToLatestMessage: () => void
  /** Puts the text of a withdrawn message back into the editor. */
  reEdit: (text: string) => void
  /** Offers to end the customer-service session. */
  completeConversation: () => void
  /** Asks for the conversations to forward these messages to. */
  forward: (messages: ChatMessage[], isMerged: boolean) => void
}

export function createActions() {
  const handlers = shallowReactive(new Map<keyof ChatActions, (...args: never[]) => void>())
  /** The last tap, while the flow that answers it is still loading. */
  let waiting: { name: keyof ChatActions; args: unknown[] } | undefined

  function act<Name extends keyof ChatActions>(name: Name, ...args: Parameters<ChatActions[Name]>) {
    const handler = handlers.get(name)
    waiting = handler ? undefined : { name, args }
    handler?.(...(args as never[]))
  }

  return {
    /** Handles an action for as long as the calling component lives. */
    handle<Name extends keyof ChatActions>(name: Name, handler: ChatActions[Name]) {
      handlers.set(name, handler)
      onScopeDispose(() => handlers.get(name) === handler && handlers.delete(name))
      // The component renders its sheets first.
      void nextTick(() => waiting?.name === name && act(name, ...(waiting.args as Parameters<ChatActions[Name]>)))
    },
    can: (name: keyof ChatActions) => handlers.has(name),
    /** An action waits for the component that handles it. */
    act,
  }
}
