import { ref, watch } from 'vue'
import { config } from '@/config'
import { addImgPrefix, imageSuffixAvatar, mCosImg } from '@/mixins/basics'
import { TAKEN_DOWN, useTakenDownCheck } from '@/composables/useTakenDownCheck'

const NOBODY = mCosImg('default_avatar.jpg')

const withoutScheme = (address: string) => address.replace(/^https?:/, '')
const isOnImageHost = (address: string) =>
  /^https?:/.test(address) && withoutScheme(address).startsWith(withoutScheme(config.imgUrl))

/** The small picture for whatever the server gave as an avatar. */
export function avatarAddress(src: string | null | undefined): string {
  if (!src) return NOBODY
  return isOnImageHost(src) ? src + imageSuffixAvatar : addImgPrefix(src, imageSuffixAvatar)
}

/** The address that an avatar is drawn from, and what comes when it doesn't load. The latest picture wins. */
export function useAvatar(source: () => string | null | undefined) {
  const imageUrl = ref('')
  const isTakenDown = useTakenDownCheck()
  watch(
    source,
    src => {
      isTakenDown.drop()
      imageUrl.value = avatarAddress(src)
    },
    { immediate: true },
  )

  async function loadError() {
    const failing = imageUrl.value
    if (failing === NOBODY || failing === TAKEN_DOWN) return
    const isRemote = failing.startsWith('http')
    imageUrl.value = isRemote && (await isTakenDown(source()!)) ? TAKEN_DOWN : NOBODY
  }
  return { imageUrl, loadError }
}
