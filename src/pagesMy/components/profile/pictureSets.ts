import type { GamerBaseInfo } from '@/api/myInfo'
import { http } from '@/utils/network/http'

export interface PictureSet {
  id: 'coverImg' | 'backgroundImgs' | 'skillImgs'
  title: string
  intro: string
  advice?: string
  limit: number
  /** Resolves to the change of the profile. */
  save(pics: string[]): Promise<Partial<GamerBaseInfo>>
}

/** The pictures that a contracted gamer shows to buyers. */
export const uploadItems: PictureSet[] = [
  {
    id: 'coverImg',
    title: '封面图',
    intro: '用于在【陪练】页面中推广使用',
    limit: 1,
    save: ([coverImg = '']) => http.post('/stzAvuze/updateSrvCoverImg', { coverImg }).then(() => ({ coverImg })),
  },
  {
    id: 'backgroundImgs',
    title: '服务背景图',
    intro: '用于在个人的【服务】页面中展示',
    limit: 5,
    save: backgroundImgs =>
      http.post('/stzAvuze/updateSrvBackgroundImg', { backgroundImgs }).then(() => ({ backgroundImgs })),
  },
  {
    id: 'skillImgs',
    title: '游戏技能图',
    intro: '用于在个人的【服务】页面中的【技能图】中展示',
    advice: '推荐尺寸908x480',
    limit: 5,
    save: skillImgs => http.post('/stzAvuze/updateSrvSkillImg', { skillImgs }).then(() => ({ skillImgs })),
  },
]

export const picsOf = (profile: GamerBaseInfo, { id }: PictureSet) => [profile[id] || []].flat()
