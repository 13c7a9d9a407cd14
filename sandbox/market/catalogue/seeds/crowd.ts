/*
 * Tops the world up with generated gamers, writing each one under the same id to the gamers and
 * the accounts. It has to run before the sellers are seeded, because those are made from the
 * gamers present at that moment.
 */
import type { World } from '../../../world'
import { PASSWORD } from '../../../world/accounts'
import { people } from '../../../world/people'
import { createRandom, picture } from '../../../world/random'

const moods = ['爱吃', '梦见', '路过', '收藏', '寻找', '守护', '偷走', '抱着', '等待', '种下']
const things = ['草莓', '月亮', '晚风', '汽水', '星星', '橘子', '云朵', '海浪', '奶茶', '彩虹']
const creatures = ['猫', '熊', '鹿', '兔', '鲸', '狐', '企鹅', '松鼠', '水獭', '柴犬']

/** Adds signed gamers until there are `total` of them. Their phones count from 13700000001. */
export function addCrowd({ gamers, accounts }: World, total: number) {
  const missing = total - people.filter(({ identity }) => identity).length
  for (let i = 0; i < missing; i++) {
    // Seeded by index alone, so gamer 100001 is the same in a crowd of any size.
    const random = createRandom(i + 9000)
    const gamerId = String(100_001 + i)
    // The creature shifts by one every hundred, which keeps the first 1000 names distinct.
    gamers.set(gamerId, {
      gamerId,
      nickName: `${moods[i % 10]}${things[Math.floor(i / 10) % 10]}的${creatures[(i + Math.floor(i / 100)) % 10]}`,
      avatar: picture('avatar', Number(gamerId) - 20_001, 200, 200),
      ipAddr: random.one(people).ipAddr,
      sex: random.one(['M', 'F'] as const),
      isOfficial: false,
      identity: 'SIGN',
    })
    accounts.set(gamerId, { tel: String(13_700_000_001 + i), password: PASSWORD, linkedAccounts: {} })
  }
}
