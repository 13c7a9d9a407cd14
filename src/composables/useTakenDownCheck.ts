import { mCosImg } from '@/mixins/basics'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'

/** Shown instead of an image that was taken down. */
export const TAKEN_DOWN = mCosImg('img_breach2.png')

const MINUTE = 60_000
/** When this phone has asked. Without the pictures' host, it would ask about every picture. */
const asked: number[] = []

/** Checks whether moderation removed an image; a failed request counts as no. Only the newest call resolves. */
export const useTakenDownCheck = () =>
  latest(async (imgUrl: string) => {
    const now = performance.now()
    if (now - (asked.at(-10) ?? -MINUTE) < MINUTE) return false
    asked.push(now)
    const response = await http.post('/ugc/image/check', { imgUrl }, { showToast: false }).catch(() => undefined)
    return response?.data === true
  })
