import { ref, watch } from 'vue'
import { config } from '@/config'
import { mCosImg } from '@/mixins/basics'
import { http } from '@/utils/http'
import { imageFileCache } from '@/utils/imageFileCache'
import { latest } from '@/utils/latest'

export interface ImageSource { src?: string | null; isPrefix: boolean; imageSuffix: string }

const ADDRESS = /^(data:|blob:|\/|\.\.\/|http|file:)/
const PACKAGED = /^(data:|blob:|\/|\.\.\/|file:)/
const RETRIES = 2
const TAKEN_DOWN = mCosImg('img_breach2.png')
const BROKEN = mCosImg('img_error2.png')

/** The address that a picture is drawn from, and what comes next when it doesn't load. */
export function useImageSource(image: ImageSource) {
  const realSrc = ref('')
  const state = ref<'loading' | 'shown' | 'failed'>('loading')
  /** The remote picture behind a file on the phone. */
  let remote: { address: string; src: string } | undefined
  let retryCount = 0
  const fileOf = latest(imageFileCache.get)
  const check = latest((imgUrl: string) => http.post<boolean>('/ugc/image/check', { imgUrl }, { showToast: false }))

  function draw(address: string) {
    realSrc.value = address
    state.value = 'loading'
  }

  async function resolve() {
    fileOf.drop()
    check.drop()
    retryCount = 0
    remote = undefined
    const { src, isPrefix, imageSuffix } = image
    if (!src || ADDRESS.test(src)) return draw(src ?? '')
    const address = (isPrefix ? config.imgUrl : '') + src
    if (imageFileCache.isActive()) {
      const file = await fileOf(address)
      if (file !== address) {
        remote = { address, src: address + imageSuffix }
        return draw(file)
      }
    }
    draw(address + imageSuffix)
  }
  watch(() => `${image.src} ${image.isPrefix} ${image.imageSuffix}`, resolve, { immediate: true })

  /** The picture that is drawn now did not load. */
  async function failed() {
    const failing = realSrc.value
    state.value = 'failed'
    if (failing === TAKEN_DOWN || failing === BROKEN) return
    if (remote) {
      const { address, src } = remote
      remote = undefined
      imageFileCache.drop(address)
      return draw(src)
    }
    if (PACKAGED.test(failing)) return draw(BROKEN)
    if (retryCount === 0) {
      const answer = await check(image.src!).catch(() => undefined)
      if (realSrc.value !== failing) return
      if (answer?.data === true) return draw(TAKEN_DOWN)
    }
    if (retryCount < RETRIES) {
      retryCount++
      console.warn(`picture, retry ${retryCount}: ${failing}`)
      return draw(`${failing}${failing.includes('?') ? '&' : '?'}t=${Date.now()}`)
    }
    retryCount = 0
    draw(BROKEN)
  }

  return { realSrc, state, failed, loaded: () => { state.value = 'shown' } }
}
