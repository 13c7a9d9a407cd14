import { ref } from 'vue'

const BROKEN = 'data-broken' // hidden by base.css

/** Counts the retries, for components that show something else in place of a picture that failed. */
export const pictureRetries = ref(0)

/** Requests every picture again that failed to load. */
export function retryBrokenImages() {
  pictureRetries.value++
  for (const image of document.querySelectorAll(`img[${BROKEN}]`))
    image.setAttribute('src', image.getAttribute('src') ?? '')
}

/** A picture that fails leaves its place empty, without the browser's sign, and is retried when the network is back. */
export function watchBrokenImages() {
  function mark({ target, type }: Event) {
    if (target instanceof HTMLImageElement) target.toggleAttribute(BROKEN, type === 'error')
  }
  // Neither event bubbles.
  document.addEventListener('error', mark, true)
  document.addEventListener('load', mark, true)
  addEventListener('online', retryBrokenImages)
}
