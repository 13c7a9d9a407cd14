import type { InjectionKey } from 'vue'

export interface Tab {
  uid: number
  title: string
  name: string
}

interface TabGroupContext {
  /** The `name` of the pane that is shown. */
  readonly value: string
  registerTab(tab: Tab): void
}

export const tabGroupContext: InjectionKey<TabGroupContext> = Symbol('tabGroupContext')
