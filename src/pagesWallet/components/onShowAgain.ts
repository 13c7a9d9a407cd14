import { onShow } from '@shell/pages'

/** Runs on every show of the page but the first. */
export function onShowAgain(run: () => unknown) {
  let isFirstShow = true
  onShow(() => {
    if (!isFirstShow) run()
    isFirstShow = false
  })
}
