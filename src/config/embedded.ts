import { storage } from '@shell/storage'
import type { LaunchOptions } from '@shell/app'

type EmbeddedListener = (embedded: boolean) => void
const listeners: EmbeddedListener[] = []

export function initEmbedded(_options: LaunchOptions) {}
export const getEmbedded = () => storage.get<boolean>('embedded') ?? false
export const addEmbeddedListener = (listener: EmbeddedListener) => {
  listeners.push(listener)
}
