import { onMounted, onScopeDispose, ref, type Ref } from 'vue'

/** How far below its scroller's beginning an element stands, kept current while what is above it grows, comes and goes. */
export function useHeightAbove(element: Readonly<Ref<HTMLElement | null>>, scroller: HTMLElement): Ref<number> {
  const above = ref(0)

  function measure() {
    // A hidden part of the page has no place; the last one holds until it is back.
    if (!element.value?.offsetParent) return
    above.value = Math.round(element.value.getBoundingClientRect().top - scroller.getBoundingClientRect().top + scroller.scrollTop)
  }
  const sizes = new ResizeObserver(measure)
  const observeAll = () => {
    sizes.disconnect()
    for (const child of scroller.children) sizes.observe(child)
  }
  const children = new MutationObserver(observeAll)

  onMounted(() => {
    measure()
    observeAll()
    children.observe(scroller, { childList: true })
  })
  onScopeDispose(() => {
    sizes.disconnect()
    children.disconnect()
  })
  return above
}
