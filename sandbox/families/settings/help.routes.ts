import type { HelpApi } from '../../../src/api/help'
import { limitedText } from '../../limits'
import { paged } from '../../paging'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import { mustUpload } from '../../storage/mustUpload'
import { articles } from './articles'

const MIN_LENGTH = 10
const MAX_IMAGES = 4

export default serve<HelpApi>(({ world, storage }) => ({
  'POST /qa/getQasPagedQuery': { public: ({ input }) => paged(input, articles, 'qaId') },
  'GET /qa/getQa/:qaId': {
    public: ({ input }) =>
      mustExist(
        articles.find(({ qaId }) => qaId === input.text('qaId')),
        '内容不存在',
      ),
  },

  'POST /feedback/submitFeedback': ({ me, input }) => {
    const info = limitedText(input.must('info', '请填写问题描述'), 500)
    if (info.length < MIN_LENGTH) throw new Refusal('param.error', `问题描述至少${MIN_LENGTH}个字`)
    const images = input.records('fileImgs')
    if (images.length > MAX_IMAGES) throw new Refusal('param.error', `最多上传${MAX_IMAGES}张图片`)
    const fileImgs = images.map(image => ({
      fileId: mustUpload(storage, me, image.must('fileId'), 'gamer_suggestions'),
      fileName: image.text('fileName'),
    }))
    world.feedback.push({ gamerId: me.gamerId, info, fileImgs })
  },
}))
