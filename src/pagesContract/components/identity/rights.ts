import type { GamerType } from '@/api/myInfo'

interface Right {
  title: string
  content: string
  icon: string
}

const right = (title: string, content: string, icon: string): Right => ({ title, content, icon })

export const baseRights = [
  right('成长规划', '为你量身定制清晰的成长路径，指引你快速进阶，轻松实现能力提升', 'rights-growth'),
  right('福利放送', '定期为你准备各类惊喜福利与奖励，涵盖游戏资源、专属道具等，让你收获满满', 'rights-gifts'),
  right('培训赋能', '结合你的需求，提供针对性培训，从基础技巧到进阶方法，帮你快速成长', 'rights-training'),
  right(
    'Dorwane权益',
    '解锁Dorwane俱乐部独家权益，包括流量扶持、专属权益、平台荣誉等，助力你持续提升个人影响力',
    'rights-club',
  ),
]

const sharedRights = [
  right('专属福利', '享受商城为vazUZE专设的限时爆品折扣、稀有道具抢先购等特权', 'rights-c-icon9'),
  right('流量扶持', '享有官方媒体矩阵和Dorwane俱乐部的流量扶持', 'rights-c-icon1'),
  right('1V1经纪人', '获得专属经纪人提供的职业规划、商单对接与个人品牌打造等全方位服务', 'rights-c-icon10'),
]

export const contractRights: Record<GamerType, Right[]> = {
  GR: [
    right('商单收益', '优先获得平台精选的高价值商业合作机会', 'rights-c-icon0'),
    right('任务特权', '拥有抢先体验和参与限量专属任务的特别权限', 'rights-c-icon7'),
    right('专属资源', '提供专业化的团队管理工具与资源扶持', 'rights-c-icon8'),
    ...sharedRights,
  ],
  GL: [
    right('高收益任务', '优先获得奖励丰厚的专属限时任务', 'rights-c-icon7'),
    right('团队基金', '为你的团队提供专属的运营资金与资源扶持', 'rights-c-icon0'),
    ...sharedRights,
    right('定制培训', '解锁为提升你专业能力而定制的独家系列课程', 'rights-c-icon3'),
  ],
}
