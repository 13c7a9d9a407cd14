import { mCosImg } from '@/mixins/basics'
import { http } from '@/utils/network/http'
import { latest } from '@/utils/network/latest'

/** Drawn in the place of a picture that was taken down. */
export const TAKEN_DOWN = mCosImg('img_breach2.png')

/** Asks whether the server has taken a picture down; no answer means no. Only the newest question is answered. */
export const useTakenDownCheck = () =>
  latest(async (imgUrl: string) => {
    const answer = await http.post('/ugc/image/check', { imgUrl }, { showToast: false }).catch(() => undefined)
    return answer?.data === true
  })
