import { ref, watch } from 'vue'
import { config } from '@/config'
import { mCosImg } from '@/mixins/basics'
import { pictureRetries } from '@/utils/media/brokenImages'
import { imageFileCache } from '@/utils/media/imageFileCache'
import { latest } from '@/utils/network/latest'
import { TAKEN_DOWN, useTakenDownCheck } from '@/composables/useTakenDownCheck'
import { LOCAL } from '@/utils/ui/viewUtil'

export interface ImageSource {
  src?: string | null
  isPrefix: boolean
  imageSuffix: string
}

const RETRIES = 2
const BROKEN = mCosImg('img_error2.png')

/** An image's URL, with retries and fallbacks when it fails to load. `onBroken` runs when none of them has helped. */
export function useImageSource(image: ImageSource, onBroken?: () => void) {
  const realSrc = ref('')
  const state = ref<'loading' | 'shown' | 'failed'>('loading')
  /** The remote image behind a cached file. */
  let remote: { address: string; src: string } | undefined
  let retryCount = 0
  const fileOf = latest(imageFileCache.get)
  const isTakenDown = useTakenDownCheck()

  function show(address: string) {
    // No load event fires for an unchanged or empty URL.
    if (!address) state.value = 'shown'
    else if (address !== realSrc.value) state.value = 'loading'
    realSrc.value = address
  }

  async function resolve() {
    fileOf.drop()
    isTakenDown.drop()
    retryCount = 0
    remote = undefined
    const { src, isPrefix, imageSuffix } = image
    if (!src || LOCAL.test(src)) return show(src ?? '')
    const address = (isPrefix ? config.imgUrl : '') + src
    if (imageFileCache.isActive()) {
      const file = await fileOf(address)
      if (file !== address) {
        remote = { address, src: address + imageSuffix }
        return show(file)
      }
    }
    show(address + imageSuffix)
  }
  watch(() => `${image.src} ${image.isPrefix} ${image.imageSuffix}`, resolve, { immediate: true })
  watch(pictureRetries, () => realSrc.value === BROKEN && resolve())

  function giveUp() {
    show(BROKEN)
    onBroken?.()
  }

  /** The current image failed to load. */
  async function failed() {
    const failing = realSrc.value
    state.value = 'failed'
    if (failing === TAKEN_DOWN || failing === BROKEN) return
    if (remote) {
      const { address, src } = remote
      remote = undefined
      imageFileCache.drop(address)
      return show(src)
    }
    if (LOCAL.test(failing) && !failing.startsWith('http')) return giveUp()
    if (retryCount === 0) {
      const takenDown = await isTakenDown(image.src!)
      if (realSrc.value !== failing) return
      if (takenDown) return show(TAKEN_DOWN)
    }
    if (retryCount < RETRIES) {
      retryCount++
      console.warn(`picture, retry ${retryCount}: ${failing}`)
      return show(`${failing}${failing.includes('?') ? '&' : '?'}t=${Date.now()}`)
    }
    retryCount = 0
    giveUp()
  }

  return {
    realSrc,
    state,
    failed,
    loaded: () => {
      state.value = 'shown'
    },
  }
}
