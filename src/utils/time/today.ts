import { ref } from 'vue'

const changes = ref(0)
let isFollowing = false

/** Sleeping phones put off the timer, so the day may also have changed whenever the app returns. */
function follow() {
  changes.value++
  setTimeout(follow, new Date().setHours(24, 0, 0, 0) - Date.now())
}

/** The present time, for what depends on the day only: it is rendered again at midnight. */
export function today(): Date {
  if (!isFollowing) {
    isFollowing = true
    follow()
    addEventListener('visibilitychange', () => changes.value++)
  }
  void changes.value
  return new Date()
}
