import type { InjectionKey } from 'vue'

export type MenuValue = string | number | readonly unknown[] | null | undefined

/** What the bar shows of one item. */
export interface MenuEntry {
  title: string | number
  valueLabel: string
  value: MenuValue
  disabled: boolean
}

interface Menu {
  /** Adds an item to the bar and returns a function that removes it. */
  register(entry: MenuEntry): () => void
  /** Whether the panel area shows this item. */
  isActive(entry: MenuEntry): boolean
  close(): void
}
export const menuKey: InjectionKey<Menu> = Symbol('dropdownMenu')

const isChosen = (value: MenuValue) => value !== '' && value !== 0 && value != null

export const captionOf = ({ title, valueLabel, value }: MenuEntry) =>
  isChosen(value) && valueLabel ? valueLabel : title

/** Highlighted when open, marked by the page, or holding a value. */
export const isMarked = ({ value }: MenuEntry, index: number, ...marked: (number | undefined)[]) =>
  isChosen(value) || marked.includes(index)
