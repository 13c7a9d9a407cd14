import type { CouponScope } from '../../../src/api/coupon'
import { DAY, HOUR } from '../../clock'
import type { World } from '../../world'
import { FIRST } from '../../world/accounts'
import { cast } from '../catalogue/seeds/cast'
import type { CouponOffer, Coupons } from '.'

type Terms = Pick<CouponOffer, 'couponType' | 'reduceAmount' | 'discount' | 'cap' | 'minAmount'>
type Seed = Omit<CouponOffer, 'id' | 'useType' | 'lifetime'> & {
  /** The first account got it so long ago. */
  owned?: number
  cardId?: string
  isRevoked?: boolean
}

const LIFETIME = 30 * DAY
/** The batch that `/activity/coupon/index?batchId=1` shows. */
const batchId = '1'

const reduce = (coins: number, from = 0): Terms => ({
  couponType: 'REDUCE',
  reduceAmount: coins * 100,
  minAmount: from * 100,
})
const discount = (percent: number, cap?: number): Terms => ({
  couponType: 'DISCOUNT',
  discount: percent,
  cap: cap && cap * 100,
})
const free = (cap: number): Terms => ({ couponType: 'FREE', cap: cap * 100 })

function seeds({ catalogue, gamers, games }: World): [CouponOffer['useType'], Seed][] {
  const { zones, skillZones, products, templates, skillServices } = catalogue
  const only = (type: CouponScope, nameOf: (id: string) => string | undefined, ...ids: string[]) => ({
    scope: { type, names: Object.fromEntries(ids.map(id => [id, nameOf(id) ?? ''])) },
  })
  const zoneName = (id: string) => [...zones, ...skillZones].find(({ zoneId }) => zoneId === id)?.zoneName
  const trial = skillServices.get('6101')!
  return [
    ['C2CSRV', { name: '陪练立减券', ...reduce(10), code: 'JIAN10' }],
    ['C2CSRV', { name: '陪练免单券', ...free(30), code: 'MIAN30' }],
    ['STDSRV', { name: '服务八五折券', ...discount(85), code: 'ZHE85' }],
    ['STDSRV', { name: '服务免单券', ...free(30), code: 'FUWU30' }],
    ['SKILLSRV', { name: '技能免单券', ...free(20), code: 'JINENG20' }],
    ['SKILLSRV', { name: '新人见面券', ...reduce(3), code: 'XINREN3' }],

    [
      'C2CSRV',
      { name: '新游陪练券', ...reduce(5, 20), ...only('C2C_GAME', id => games.get(id)?.name, '1002'), owned: 2 * DAY },
    ],
    [
      'C2CSRV',
      {
        name: '整晚畅玩八折券',
        ...discount(80, 30),
        ...only('C2C_PROD', id => templates.get(id)?.name, '5106'),
        owned: 5 * DAY,
      },
    ],
    [
      'C2CSRV',
      {
        name: '老朋友专属券',
        ...reduce(3),
        ...only('C2C_GAMER', id => gamers.get(id)?.nickName, cast.signature),
        owned: LIFETIME - 5 * HOUR,
      },
    ],
    ['STDSRV', { name: '专区满减券', ...reduce(8, 30), ...only('STD_ZONE', zoneName, '402', '409'), owned: DAY }],
    [
      'STDSRV',
      {
        name: '金卡私教九折券',
        ...discount(90),
        ...only('STD_PROD', id => products.get(id)?.name, '4102'),
        owned: 10 * DAY,
        cardId: 'card-club-ayou',
      },
    ],
    ['STDSRV', { name: '上月回馈券', ...reduce(6), owned: LIFETIME + 4 * DAY }],
    ['STDSRV', { name: '限时活动七折券', ...discount(70, 15), owned: 12 * DAY, isRevoked: true }],
    [
      'SKILLSRV',
      { name: '开黑季满减券', ...reduce(5, 20), ...only('ZONE', zoneName, '451', '452'), owned: 3 * DAY, batchId },
    ],
    [
      'SKILLSRV',
      {
        name: '开黑季体验券',
        ...free(15),
        scope: {
          type: 'SKILLSRV',
          names: { [trial.skillsrvId]: trial.name },
          zoneNames: [zoneName(trial.zoneId) ?? ''],
        },
        owned: 3 * DAY,
        batchId,
      },
    ],
    [
      'SKILLSRV',
      {
        name: '远星八八折券',
        ...discount(88, 10),
        ...only('CHANNEL', () => '远星互娱', '1001', '1003'),
        owned: 3 * DAY,
      },
    ],

    ['STDSRV', { name: '见面礼八五折券', ...discount(85), isClaimable: true }],
    ['SKILLSRV', { name: '下周返场八折券', ...discount(80, 10), delay: 7 * DAY, owned: HOUR, batchId }],
  ]
}

/** Offers of every type and scope, with ids from 600001. Those with a code or a link are left for anybody to get. */
export function seedCoupons(coupons: Coupons, world: World) {
  const { gamerId } = world.gamerByTel(FIRST)!
  for (const [useType, { owned, cardId, isRevoked, ...terms }] of seeds(world)) {
    const offer = { id: String(600_001 + coupons.offers.size), useType, lifetime: LIFETIME, ...terms }
    coupons.offers.set(offer.id, offer)
    if (owned) world.clock.past(owned, () => Object.assign(coupons.receive(gamerId, offer, cardId), { isRevoked }))
  }
}
