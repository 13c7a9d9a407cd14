import { onClickOutside } from '@vueuse/core'
import { ref, type Ref } from 'vue'
import { useLayer } from './useLayer'

/** Whether the menu inside `box` is open. A tap outside the box and a back press close it. */
export function useMenu(box: Readonly<Ref<HTMLElement | null>>) {
  const isOpen = ref(false)
  onClickOutside(box, () => (isOpen.value = false))
  useLayer(isOpen)
  return isOpen
}
