import type { GamerIdentityInfo } from '@/api/gamerCenter'
import type { PagePath } from '@/app.config'
import { http } from '@/utils/network/http'

export interface Prerequisite {
  keys: 'tel' | 'isSmrz' | 'isSign' | 'isConnectDw'
  title: string
  /** The status when met, and when not. */
  complete: string
  cancel: string
  /** Where it is fixed. The partner club's account is bound in place. */
  path?: PagePath
  icon: string
}

const prerequisites: Prerequisite[] = [
  {
    keys: 'tel',
    title: '绑定手机号',
    complete: '已绑定',
    cancel: '去绑定',
    path: '/pagesMy/setting/accountSecurity',
    icon: 'service/front_icon1.png',
  },
  {
    keys: 'isSmrz',
    title: '完成实名认证',
    complete: '已认证',
    cancel: '去认证',
    path: '/pagesMy/setting/accountSecurity',
    icon: 'service/front_icon2.png',
  },
  {
    keys: 'isSign',
    title: '成为技能型-签约vez',
    complete: '已签约',
    cancel: '去成为',
    path: '/pagesContract/index',
    icon: 'service/front_icon3.png',
  },
  {
    keys: 'isConnectDw',
    title: '绑定Dorwane账号',
    complete: '已绑定',
    cancel: '去绑定',
    icon: 'service/front_icon5.png',
  },
]

export const getIdentity = (needDw: boolean) =>
  http.post('/gamerCenter/getGamerIdentityInfo', {
    showTel: true,
    isSmrz: true,
    isSign: true,
    ...(needDw && { isConnectDw: true }),
  })

/** `type` is true for a row that is met. */
export const checklistOf = (identity: GamerIdentityInfo, needDw: boolean) =>
  prerequisites
    .filter(({ keys }) => needDw || keys !== 'isConnectDw')
    .map(row => ({ ...row, type: !!identity[row.keys] }))
