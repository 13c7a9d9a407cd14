import { DAY, HOUR } from '../../clock'
import { defineArea } from '../../world/area'
import { picture } from '../../world/random'
import { createDeclarations, type Club, type Declarations } from './declarations'

declare module '../../world/area' {
  interface Areas {
    clubs: { all: Club[]; declarations: Declarations }
  }
}

const NAMES = [
  '破晓',
  '长风',
  '不熬夜也能上大分的快乐老年人',
  '北极星',
  '晚风',
  'Nova',
  '半糖',
  '逐光',
  '山海',
  '满天星',
  '第七舰队',
  '慢慢来',
]
const TEXTS = [
  '每晚八点准时开团，新人有人带，老手有对手。不压力、不甩锅，来了就是自己人！',
  '新赛季目标全服前十，缺两位稳定在线的队友。',
  '我们是一群下班以后才上线的普通玩家，不考勤，不强制活动，也不看战力。周三打副本，周六办内部友谊赛，输了的请喝奶茶。攻略组每周更新笔记，有问题随时在群里问。只要你喜欢这个游戏，就快来加入我们吧！',
  '佛系养老，快乐第一。',
  '学生党集合！周末和假期活跃，语音开黑，氛围超好，萌新也能很快上手。',
]

/** How many clubs of other gamers have declared themselves in each game. */
const declared = { 1001: 23, 1002: 8, 1003: 4, 1006: 5, 1007: 2 }
const FIRST = '20001'

/**
 * The first account has founded a club in four games. It has no declaration in 1001, an approved one in 1002, a pending
 * one in 1003 and a rejected one in 1006.
 *
 *   /sandbox/staff/clubDeclaration/<declarationId>/approve   and /reject with a `reason`
 */
export default defineArea('clubs', ({ clock, staff }) => {
  const all: Club[] = []
  const declarations = createDeclarations(clock)

  function found(gameId: string, founderId: string, name: string) {
    const n = all.length
    const club: Club = {
      clubId: String(7001 + n),
      clubName: `${name}俱乐部`,
      clubAvatar: picture('crest', n, 200, 200),
      clubLevel: 1 + ((n * 5 + 7) % 12),
      gameId,
      founderId,
    }
    all.push(club)
    return club
  }
  function declare(club: Club, ago: number) {
    const n = all.indexOf(club)
    clock.past(ago, () =>
      declarations.create(club, {
        declaration: TEXTS[n % TEXTS.length]!,
        presidentContactImg: picture('qr', 100 + 2 * n, 480, 480),
        clubContactImg: picture('qr', 101 + 2 * n, 480, 480),
      }),
    )
    return declarations.of(club.founderId, club.gameId)!
  }

  for (const [gameId, count] of Object.entries(declared))
    for (let i = 0; i < count; i++) {
      const name = NAMES[all.length % NAMES.length]! + (i < NAMES.length ? '' : '二团')
      declarations.approve(declare(found(gameId, String(20018 + i), name), (i + 2) * DAY))
    }

  found('1001', FIRST, '柚子茶')
  declarations.approve(declare(found('1002', FIRST, '柚见山海'), DAY))
  declare(found('1003', FIRST, '柚子车队'), HOUR)
  declarations.reject(
    declare(found('1006', FIRST, '柚子突击队'), DAY),
    '群聊二维码已过期，请上传新的二维码后重新提交。',
  )

  staff.register('clubDeclaration', {
    approve: id => declarations.approve(declarations.must(id)),
    reject: (id, input) =>
      declarations.reject(declarations.must(id), input.text('reason') || '宣言内容不符合社区规范，请修改后重新提交。'),
  })
  return { all, declarations }
})
