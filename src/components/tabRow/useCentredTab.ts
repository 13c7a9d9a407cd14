import { watch, type Ref } from 'vue'

/** Scrolls the selected tab to the middle of its row whenever `current` changes. */
export function useCentredTab(row: Readonly<Ref<HTMLElement | null>>, current: () => unknown) {
  function centre() {
    const tab = row.value?.querySelector('[aria-selected=true]')
    if (row.value && tab) row.value.scrollBy({ left: middleOf(tab) - middleOf(row.value), behavior: 'smooth' })
  }
  watch(current, centre, { flush: 'post' })
}

function middleOf(element: Element) {
  const { left, width } = element.getBoundingClientRect()
  return left + width / 2
}
