import { inject, onScopeDispose, provide, ref, watch, type InjectionKey, type Ref } from 'vue'

const FAST = 1.5 // px a ms: a screen in less than half a second
const REST = 100 // ms

const flightKey: InjectionKey<Ref<boolean>> = Symbol('flight')

/** Notices when a list flies by too fast to be read, and tells what is on it. Answers what wants to know each place. */
export function useFlight(): (top: number) => void {
  const isFlying = ref(false)
  provide(flightKey, isFlying)
  let last = { top: 0, time: 0, isFast: false }
  let timer: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => clearTimeout(timer))

  return top => {
    const time = performance.now()
    const isFast = Math.abs(top - last.top) > FAST * (time - last.time)
    isFlying.value = isFast && last.isFast // one leap is no flight
    last = { top, time, isFast }
    clearTimeout(timer)
    if (isFlying.value)
      timer = setTimeout(() => {
        isFlying.value = false
      }, REST)
  }
}

/** For what nobody misses on a list that flies by, like its pictures: true as soon as somebody could look, and from then on. */
export function useRest(): Ref<boolean> {
  const isFlying = inject(flightKey, undefined)
  const isSeen = ref(!isFlying?.value)
  if (isFlying && !isSeen.value)
    watch(
      isFlying,
      () => {
        isSeen.value = true
      },
      { once: true },
    )
  return isSeen
}
