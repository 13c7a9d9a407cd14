import type { TipOffApi, TipOffReason } from '../../../src/api/tipOff'
import { limitedText } from '../../limits'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import { mustUpload } from '../../storage/mustUpload'
import { mustPost } from '../../world/community'

const MAX_IMAGES = 4

const reasons = [
  '辱骂或人身攻击',
  '色情低俗',
  '垃圾广告',
  '诈骗或引导私下交易',
  '外挂或作弊',
  '违法违规',
  '侵犯权益',
  '涉及未成年人',
  '其他',
].map((name, i): TipOffReason => ({ tipOffReasonId: String(i + 1), name }))
const reasonIds = reasons.map(({ tipOffReasonId }) => String(tipOffReasonId))

export default serve<TipOffApi>(({ world, storage }) => ({
  'GET /tipOff/getTipOffReasons': () => reasons,

  'POST /tipOff/createTipOff': ({ me, input }) => {
    if (input.text('gamerId') !== me.gamerId) throw new Refusal('unauthorized', '无操作权限')
    const tipOffReasonId = input.oneOf('tipOffReasonId', reasonIds, '请填写举报原因')
    const description = limitedText(input.must('description', '请填写举报内容'))
    const images = input.records('fileImgs')
    if (images.length > MAX_IMAGES) throw new Refusal('param.error', `最多上传${MAX_IMAGES}张图片`)
    const fileImgs = images.map(image => ({
      fileId: mustUpload(storage, me, image.must('fileId'), 'feedback'),
      fileName: image.text('fileName'),
    }))

    // A report of a text goes to its author, whomever the caller names.
    const tipoffSource = input.oneOf('tipoffSource', ['FW', 'DT', 'PL'], '不支持举报该内容')
    const sourceId = tipoffSource === 'FW' ? '' : input.text('sourceId')
    const { gamerId: tipoffGamerId } = {
      FW: () => mustExist(world.gamers.get(input.text('tipoffGamerId')), '用户不存在'),
      DT: () => mustPost(world, sourceId),
      PL: () => world.comments.must(sourceId),
    }[tipoffSource]()
    if (tipoffGamerId === me.gamerId) throw new Refusal('gamer.self', '不能举报自己')

    world.tipOffs.push({
      gamerId: me.gamerId,
      tipoffGamerId,
      tipOffReasonId,
      description,
      tipoffSource,
      sourceId,
      fileImgs,
    })
  },
}))
