import { reactive, ref } from 'vue'
import { storage } from '@shell/storage'
import type { GamerBaseInfo } from '@/api/myInfo'
import { useProfile } from '@/pagesMy/components/profile/useProfile'
import { link } from '@/utils/navigation/link'
import { router } from '@/utils/navigation/routerUtil'

const SENT_TO_EDITOR = 'is_show_complete_info'
const FIELDS = ['gamerTagList', 'signature', 'sex', 'coverImg', 'backgroundImgs', 'skillImgs', 'voiceFile'] as const

export const isNeedCompleteInfo = (profile?: GamerBaseInfo) => FIELDS.some(field => !profile?.[field]?.length)

/** The seller's profile, the way to complete it, and the tip that follows on return. */
export function useProfileCheck() {
  const showEditInfoTip = ref(false)
  const { profile } = useProfile(loaded => {
    if (storage.get(SENT_TO_EDITOR) && !isNeedCompleteInfo(loaded)) showEditInfoTip.value = true
  })

  function completeHandle() {
    storage.set(SENT_TO_EDITOR, true)
    router.navigateTo(link('/pagesMy/editProfile'))
  }

  function sureTip() {
    showEditInfoTip.value = false
    storage.remove(SENT_TO_EDITOR)
  }

  return reactive({ profile, showEditInfoTip, completeHandle, sureTip })
}
