import { onMounted, watch, type Ref } from 'vue'

/** Keeps the selected tab in the middle of its row; without one, the first tab is in view. */
export function useCentredTab(row: Readonly<Ref<HTMLElement | null>>, current: () => unknown) {
  function centre(behavior: ScrollBehavior) {
    if (!row.value) return
    const tab = row.value.querySelector('[aria-selected=true]')
    const left = tab ? middleOf(tab) - middleOf(row.value) : -row.value.scrollLeft
    row.value.scrollBy({ left, behavior })
  }
  onMounted(() => {
    // A new row starts at its first tab: measuring would only cost a layout.
    if (row.value?.firstElementChild?.ariaSelected !== 'true') centre('instant')
  })
  watch(current, () => centre('smooth'), { flush: 'post' })
}

function middleOf(element: Element) {
  const { left, width } = element.getBoundingClientRect()
  return left + width / 2
}
