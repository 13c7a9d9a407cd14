import type { GamerProStatus } from '../../../src/api/gamerPro'

export const statusTexts: Record<GamerProStatus, string> = {
  ONLINE: '在线',
  INSERVICE: '服务中',
  EXCLUSIVE: '专属服务中',
  OFFLINE: '休息中',
}
