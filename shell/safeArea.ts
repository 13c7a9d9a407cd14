import { device } from './device'

/** What the screen's rounded corners and bars cover, in px. */
export function safeAreaInsets(): [top: number, right: number, bottom: number, left: number] {
  const probe = document.createElement('i')
  const sides = ['top', 'right', 'bottom', 'left'].map(side => `env(safe-area-inset-${side}, 0px)`)
  probe.style.cssText = `position: fixed; visibility: hidden; padding: ${sides.join(' ')}`
  document.body.append(probe)
  const { paddingTop, paddingRight, paddingBottom, paddingLeft } = getComputedStyle(probe)
  const [top, right, bottom, left] = [paddingTop, paddingRight, paddingBottom, paddingLeft].map(
    padding => parseFloat(padding) || 0,
  ) as [number, number, number, number]
  probe.remove()
  return [Math.max(top, device.statusBarHeight), right, bottom, left]
}
