import type { KfSessionApi } from '../../src/api/kfSession'
import { Refusal } from '../reply'
import { serve } from '../routes'

export default serve<KfSessionApi>(({ world }) => ({
  'POST /kf/userside/userStopSession/:sessionId': ({ me, input }) => {
    const session = world.kf.sessions.get(input.must('sessionId'))
    if (session?.gamerId !== me.gamerId) throw new Refusal('kf.session.not_found', '会话不存在')
    if (!session.isOpen) return
    session.isOpen = false
    const content = '本次服务已结束'
    world.chat.sendCard(
      { from: session.proxyId, to: me.gamerId },
      { businessID: 'system_center_tips_msg', content },
      content,
    )
  },
}))
