import { ref, watch } from 'vue'
import { config } from '@/config'
import { addImgPrefix, imageSuffixAvatar, mCosImg } from '@/mixins/basics'
import { TAKEN_DOWN, useTakenDownCheck } from '@/composables/useTakenDownCheck'
import { pictureRetries } from '@/utils/media/brokenImages'

const DEFAULT_AVATAR = mCosImg('default_avatar.jpg')
const PAUSES = [2000, 6000] // ms before each further try

const withoutScheme = (address: string) => address.replace(/^https?:/, '')
const isOnImageHost = (address: string) =>
  /^https?:/.test(address) && withoutScheme(address).startsWith(withoutScheme(config.imgUrl))

/** The thumbnail URL for an avatar key or URL. */
export function avatarAddress(src: string | null | undefined): string {
  if (!src) return DEFAULT_AVATAR
  return isOnImageHost(src) ? src + imageSuffixAvatar : addImgPrefix(src, imageSuffixAvatar)
}

/** An avatar's URL, with a fallback when it fails to load. The latest source wins. */
export function useAvatar(source: () => string | null | undefined) {
  const imageUrl = ref('')
  const isTakenDown = useTakenDownCheck()
  let failures = 0
  function show() {
    isTakenDown.drop()
    imageUrl.value = avatarAddress(source())
  }
  const retry = () => imageUrl.value === DEFAULT_AVATAR && show()
  watch(source, () => ((failures = 0), show()), { immediate: true })
  watch(pictureRetries, retry)

  async function loadError() {
    const failing = imageUrl.value
    if (failing === DEFAULT_AVATAR || failing === TAKEN_DOWN) return
    imageUrl.value = DEFAULT_AVATAR
    if (!failing.startsWith('http')) return
    const pause = PAUSES[failures++]
    if (pause) setTimeout(retry, pause)
    if (await isTakenDown(source()!)) imageUrl.value = TAKEN_DOWN
  }
  return { imageUrl, loadError }
}
