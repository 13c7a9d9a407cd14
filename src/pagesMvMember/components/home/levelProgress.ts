import type { MvMemberInfo, MvMemberLevel } from '@/api/member'

/** The line on a level's card and how full its bar is, in percent. Undefined while the member's growth is unknown. */
export function levelProgress(
  { lockStatus, privilegeNum = 0, highLevel = '' }: MvMemberLevel,
  { totalGrw, grwRequired }: MvMemberInfo = {},
  isTop = false,
): { caption: string; percent: number } | undefined {
  if (lockStatus === 'MAX') return { caption: '升级后即可解锁该等级特权', percent: 0 }
  if (lockStatus === 'LESS') return { caption: `已解锁该等级的${privilegeNum}项特权`, percent: 100 }
  if (lockStatus !== 'EQUAL') return undefined
  if (isTop) return { caption: '您已达到最高等级', percent: 100 }
  if (typeof totalGrw !== 'number' || typeof grwRequired !== 'number') return undefined
  return {
    caption: `还差${Math.max(grwRequired - totalGrw, 0)}成长值升级至${highLevel}`,
    percent: grwRequired > 0 ? Math.min((totalGrw / grwRequired) * 100, 100) : 0,
  }
}
