import { markRaw, shallowReactive, type Component } from 'vue'

/** Views of the app above every page: banners, explanations. They outlive the page that was on top. */
interface Overlay {
  id: number
  view: Component
  props: Record<string, unknown>
}

export const overlays = shallowReactive<Overlay[]>([])
let lastId = 0

/** Shows a view above everything and returns a function that removes it. */
export function showOverlay(view: Component, props: Record<string, unknown> = {}): () => void {
  const overlay = { id: ++lastId, view: markRaw(view), props }
  overlays.push(overlay)
  return () => {
    const at = overlays.indexOf(overlay)
    if (at >= 0) overlays.splice(at, 1)
  }
}
