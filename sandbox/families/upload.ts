import type { Family } from '../app'
import { readInput as input } from '../input'
import { mustLogin, ok, Refusal } from '../reply'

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

export const upload: Family = (api, { credentials }) => {
  api.get('/upload/get_upload_credentials', async c => {
    const me = mustLogin(c.get('me'))
    const asked = await input(c)
    const scene = asked.text('scene') || 'default'
    if (!scenes.has(scene)) throw new Refusal('param.error', '不支持的上传场景')
    return c.json(
      ok(credentials.grant({ scene, gamerId: me.gamerId, targetId: asked.text('bzId') || asked.text('bzid') })),
    )
  })
}
