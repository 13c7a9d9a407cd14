import type { CustomerService } from '../../../src/api/support'
import type { Gamer, World } from '../../world'

const rosters: Record<string, number[]> = {
  1001: [20002, 20003, 20040, 20012, 20006, 20008, 20010, 20014, 20016, 20018, 20020, 20021],
  1002: [20003, 20001, 20022, 20024, 20026, 20028],
  1006: [20002, 20030, 20032, 20034],
  1009: [20038, 20005],
}
const intros = [
  '每晚八点到十一点在线，新手问题随便问',
  '卡关了就来找我，配装、路线、资源规划都可以慢慢聊',
  '周末全天值班',
  '',
  '开服老玩家，剧情和彩蛋都能聊',
  '午休和下班后在，看到就回',
  '专治开荒迷路，截图发我就行',
  '零氪也能玩得好，来问省钱思路',
  '夜猫子，凌晨也找得到人',
  '成就全收集，缺哪个问哪个',
  '不会配队？把阵容发来看看',
  '回归玩家的问题交给我',
]

/** The gamers who answer a game's questions. */
export const dutyGamersOf = (
  { gamers, levels, closedAccounts }: World,
  gameId: string,
  me?: Gamer,
): CustomerService[] =>
  (Object.hasOwn(rosters, gameId) ? rosters[gameId]! : []).flatMap((id, i) => {
    const { gamerId, nickName, avatar, sex } = gamers.get(String(id))!
    if (closedAccounts.has(gamerId)) return []
    return {
      type: 'duty_gamer',
      gamerId,
      nickName,
      avatar,
      sex,
      intro: intros[i % intros.length],
      gamerExpLevelIco: levels.iconOf(gamerId, gameId),
      isSelf: gamerId === me?.gamerId,
    }
  })
