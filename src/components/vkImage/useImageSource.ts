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
  /** The remote picture behind a file on the phone. */
  let remote: { address: string; src: string } | undefined
  let retryCount = 0
  const fileOf = latest(imageFileCache.get)
  const check = latest((imgUrl: string) => http.post<boolean>('/ugc/image/check', { imgUrl }, { showToast: false }))

  async function resolve() {
    fileOf.drop()
    check.drop()
    retryCount = 0
    remote = undefined
    const { src, isPrefix, imageSuffix } = image
    if (!src || ADDRESS.test(src)) {
      realSrc.value = src ?? ''
      return
    }
    const address = (isPrefix ? config.imgUrl : '') + src
    if (imageFileCache.isActive()) {
      const file = await fileOf(address)
      if (file !== address) {
        remote = { address, src: address + imageSuffix }
        realSrc.value = file
        return
      }
    }
    realSrc.value = address + imageSuffix
  }
  watch(() => [image.src, image.isPrefix, image.imageSuffix], resolve, { immediate: true })

  /** The picture that is drawn now did not load. */
  async function failed() {
    const failing = realSrc.value
    if (failing === TAKEN_DOWN || failing === BROKEN) return
    if (remote) {
      imageFileCache.drop(remote.address)
      realSrc.value = remote.src
      remote = undefined
      return
    }
    if (PACKAGED.test(failing)) {
      realSrc.value = BROKEN
      return
    }
    if (retryCount === 0) {
      const answer = await check(image.src!).catch(() => undefined)
      if (realSrc.value !== failing) return
      if (answer?.data === true) {
        realSrc.value = TAKEN_DOWN
        return
      }
    }
    if (retryCount < RETRIES) {
      retryCount++
      console.warn(`picture, retry ${retryCount}: ${failing}`)
      realSrc.value = `${failing}${failing.includes('?') ? '&' : '?'}t=${Date.now()}`
      return
    }
    retryCount = 0
    realSrc.value = BROKEN
  }

  return { realSrc, failed }
}
