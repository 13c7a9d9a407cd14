import { onScopeDispose } from 'vue'
import type { ChatEvent } from '@shell/chat/service'
import { events } from '@shell/events'
import type { ChatEventName, ChatEvents } from '@/api/chat'

/** Listens to the chat service for as long as the component lives. */
export function useImEvent<Name extends ChatEventName>(name: Name, listener: (data: ChatEvents[Name]) => void) {
  const handler = ({ data }: ChatEvent<Name>) => listener(data)
  events.on(`im:${name}`, handler)
  onScopeDispose(() => events.off(`im:${name}`, handler))
}
