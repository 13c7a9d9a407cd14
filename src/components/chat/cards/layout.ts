import type { Component } from 'vue'
import type { ChatMessage } from '@/api/chat'
import MessageElement from '../elements/MessageElement.vue'

/** How the list draws a message. */
export interface MessageLayout {
  /** Takes the prop `message`. Without one, the row shows its time only. */
  component?: Component
  /** "row": across the list, without a bubble, and kept when withdrawn. "bare": in a bubble's place, without its frame. */
  frame: 'row' | 'bubble' | 'card' | 'media' | 'bare'
  hasAvatar?: boolean
}

export function layoutOf({ type }: ChatMessage): MessageLayout {
  if (type === 'TIMGroupTipElem') return { component: MessageElement, frame: 'row' }
  if (type === 'TIMCustomElem') return { component: MessageElement, frame: 'card' }
  const isMedia = type === 'TIMImageElem' || type === 'TIMVideoElem' || type === 'TIMRelayElem'
  return { component: MessageElement, frame: isMedia ? 'media' : 'bubble', hasAvatar: true }
}
