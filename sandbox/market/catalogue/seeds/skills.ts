import { createRandom, picture } from '../../../world/random'
import type { Seller, SkillService } from '../records'
import { cast } from './cast'
import { skillZones } from './products'

/** One for each service type, in their order. */
const lines: [name: string, subtitle: string, description: string, tags: string[], coins: number][] = [
  [
    '开黑陪玩',
    '不压力,只快乐',
    '想玩什么模式都可以,全程开麦。第一次来也不用拘谨,我负责找话题。',
    ['气氛担当', '秒回'],
    12,
  ],
  [
    '上分搭档',
    '多个赛季稳居高分段',
    '位置随你挑,剩下的交给我。会报点、会指挥,逆风也不放弃。',
    ['高分段', '会指挥', '心态好'],
    26,
  ],
  ['日常清体力', '每天十分钟的小事', '陪你把日常和周常一口气做完,顺手规划一下资源。', ['效率高'], 5],
  [
    '一对一教学',
    '把会的都教给你',
    '根据你的录像定制练习计划,从基础操作到进阶思路,包教包会。',
    ['有耐心', '讲得细'],
    58,
  ],
  ['游戏摄影', '给你的角色拍一组大片', '选景、摆姿势、调光线一条龙,出片九张。', ['审美在线', '出片快'], 18],
]
const weeks = [
  [1, 2, 3, 4, 5, 6, 7],
  [1, 2, 3, 4, 5],
  [1, 2, 3, 5, 6, 7],
  [6, 7],
]

/** Two for each of the first twenty sellers, with ids from 6101. The last is taken down. */
export function seedSkillServices(sellers: Seller[]): SkillService[] {
  const offering = sellers.filter(({ gamerId }) => gamerId !== cast.beginner).slice(0, 20)
  return [...offering, ...offering].map(({ gamerId }, i, all) => {
    const random = createRandom(6101 + i)
    const skillsrvId = String(6101 + i)
    const type = (i + Math.floor(i / offering.length)) % lines.length
    const [name, subtitle, description, tags, coins] = lines[type]!
    const { zoneId, gameId } = skillZones[i < 14 ? 0 : 1 + (i % (skillZones.length - 1))]!
    const price = (coins + (i % 3)) * 100
    return {
      skillsrvId,
      sellerId: gamerId,
      zoneId,
      gameId,
      srvTypeId: String(type + 1),
      name,
      autoReply: '收到你的订单啦，把区服和游戏昵称发给我吧~',
      subtitle,
      description,
      tags,
      detailImg: picture('scene', Number(gameId) - 1001 + i * 12, 1372, 900),
      properties: [
        ['游戏区服', random.one(['全区全服', '官方一区', '官方二区'])],
        ['游戏时长', `${random.between(8, 40)}00小时`],
      ],
      specs: [
        { id: `${skillsrvId}01`, fieldName: '次', price },
        { id: `${skillsrvId}02`, fieldName: '3次', price: (price * 27) / 10, memberPrice: (price * 25) / 10 },
      ],
      weekdays: weeks[i % weeks.length]!,
      hours: random.one(['10:00-22:00', '19:00-24:00', '14:00-23:00']),
      isOrder: gamerId !== cast.offline,
      orderNum: random.between(30, 600),
      isTakenDown: i === all.length - 1,
    }
  })
}
