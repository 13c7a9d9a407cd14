import type { UploadApi } from '../../src/api/upload'
import { Refusal } from '../reply'
import { serve } from '../routes'

const scenes = new Set([
  'default',
  'postimg',
  'feedback',
  'game_comment',
  'gamer_suggestions',
  'srv_gamer_img',
  'skillsrvimg',
  'auth_form',
  'quest',
  'c2c_order_proof',
  'c2c_refund_apply',
  'c2c_reject_refund',
  'std_order_proof',
  'std_order_comment',
  'refund_apply',
])

export default serve<UploadApi>(({ credentials }) => ({
  'GET /upload/get_upload_credentials': ({ me, input }) => {
    const scene = input.text('scene') || 'default'
    if (!scenes.has(scene)) throw new Refusal('param.error', '不支持的上传场景')
    return credentials.grant({ scene, gamerId: me.gamerId, targetId: input.text('bzId') || input.text('bzid') })
  },
}))
