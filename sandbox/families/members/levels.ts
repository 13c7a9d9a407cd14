/*
 * Turns a growth value into a member level, and a level into the pictures, colours and privileges
 * that a client shows for it. The `rules` table drives this: its key order becomes LEVELS, and a
 * level's position there is its rank. Rank, next level and lookup by growth therefore all depend
 * on that order, with thresholds rising along it. toLevels joins the table with the privilege list
 * and the colours, comparing each level with the viewer's own.
 */
import type { MvLevelCode, MvMemberLevel, MvPrivilege } from '../../../src/api/member'
import { levelColours } from '../../pictures/members'

/** The growth value that each level requires, and how many of the privileges below it has. */
const rules: Record<MvLevelCode, { growth: number; privileges: number }> = {
  M1: { growth: 0, privileges: 2 },
  M2: { growth: 300, privileges: 3 },
  V1: { growth: 1000, privileges: 4 },
  V2: { growth: 3000, privileges: 6 },
  V3: { growth: 8000, privileges: 8 },
  V4: { growth: 20_000, privileges: 10 },
  V5: { growth: 50_000, privileges: 12 },
}
/** From lowest to highest. */
export const LEVELS = Object.keys(rules) as MvLevelCode[]

const GIFTS = '/pagesMvMember/memberGift'
const image = (name: string) => `static/img/${name}.png`
/**
 * The order matters, because a level has the first so many entries and not a chosen set. V1 has 4
 * and so reaches the monthly gift bag in fourth place, while the twelfth entry belongs to V5
 * alone. An entry inserted in the middle moves all later ones to another level.
 */
const privileges: Omit<MvPrivilege, 'isUnlock'>[] = [
  {
    name: '升级礼包',
    logo: 'trophy',
    intro: '每升一级，都能在游戏里领取一份升级礼包。',
    type: 'GIFT',
    jumpUrl: GIFTS,
    giftbagType: 'LEVEL',
  },
  {
    name: '连续登录',
    logo: 'gift',
    intro: '连续登录七天，每天都有一份礼包等你领取。',
    type: 'GIFT',
    jumpUrl: GIFTS,
    giftbagType: 'LOGIN',
  },
  { name: '身份标识', logo: 'shield-star', intro: '会员等级会点亮在你的个人主页上。', type: 'SRV' },
  {
    name: '专属礼包',
    logo: 'crown-simple',
    intro: 'V1及以上会员，每月可领取对应等级的专属礼包。',
    type: 'GIFT',
    jumpUrl: `${GIFTS}?from=privilege`,
    giftbagType: 'EXCLUSIVE',
  },
  {
    name: '会员优惠',
    logo: 'ticket',
    intro: '专属优惠券会发放到你的卡券包。',
    type: 'SRV',
    jumpUrl: 'pagesMy/coupon',
  },
  {
    name: '专属管家',
    logo: 'headset',
    intro: '有任何游戏问题，随时找管家聊一聊。',
    type: 'SRV',
    jumpUrl: '/pagesOrder/butlers',
  },
  { name: '生日礼遇', logo: 'gift', intro: '生日当月，专属礼物会寄到你的游戏邮箱。', type: 'SRV' },
  {
    name: '技能服务',
    logo: 'game-controller',
    intro: '会员选购技能服务，优先安排。',
    type: 'SRV',
    jumpUrl: '/pagesService/serve/serves',
  },
  { name: '新游抢先', logo: 'game-controller', intro: '新游戏测试资格，比别人早一步。', type: 'SRV' },
  { name: '赛事直通', logo: 'trophy', intro: '官方赛事免海选，直接进入正赛。', type: 'SRV' },
  { name: '线下聚会', logo: 'headset', intro: '每年一次的会员线下聚会，等你来。', type: 'SRV' },
  { name: '星耀礼盒', logo: 'coins', intro: '每年一份实体礼盒，只为V5会员准备。', type: 'SRV' },
]

export const rankOf = (level: MvLevelCode) => LEVELS.indexOf(level)
/**
 * Searches from the highest level down. A growth of 4260 fails 8000 for V3 but passes 3000, giving
 * V2. M1 starts at 0, so a level is found for any growth that is not negative.
 */
export const levelAt = (growth: number): MvLevelCode => LEVELS.findLast(level => growth >= rules[level].growth)!
/**
 * Undefined after V5, where the index runs past the end; callers use that to tell that no level is
 * left to reach.
 */
export const levelAfter = (level: MvLevelCode): MvLevelCode | undefined => LEVELS[rankOf(level) + 1]
export const growthFor = (level: MvLevelCode) => rules[level].growth
export const privilegeCountOf = (level: MvLevelCode) => rules[level].privileges
export const levelLogo = (level: MvLevelCode) => image(`member/${level}`)
export const levelIcon = (level: MvLevelCode) => image(`member/icon-${level}`)

/** All levels as a member of level `mine` sees them; without one, nothing is unlocked. */
export const toLevels = (mine?: MvLevelCode): MvMemberLevel[] =>
  LEVELS.map((level, rank) => {
    const { ground, text, fill } = levelColours[level]
    // Without a level of one's own, -1 stands below rank 0, so each distance is positive and each
    // level becomes MAX. For a V2 member (rank 3), M1 is at -3 and LESS, V3 at 1 and MAX.
    const distance = rank - (mine ? rankOf(mine) : -1)
    const privilegeNum = privilegeCountOf(level)
    // The privileges listed are those of the level shown, but unlocking follows `mine`: a V2
    // member sees 8 under V3, of which the first 6 are unlocked.
    return {
      memberLevel: level,
      lockStatus: distance < 0 ? 'LESS' : distance > 0 ? 'MAX' : 'EQUAL',
      privilegeNum,
      highLevel: levelAfter(level),
      levelIcon: levelIcon(level),
      pageBackgroundImg: image(`member/page-${level}`),
      levelBackgroundImg: image(`member/title-${level}`),
      privilegeImg: image(`member/privileges-${level}`),
      introImg: image(`member/intro-${level}`),
      privilegeLockImg: image('member/lock'),
      lvTabSelectedImg: image(`member/tab-${level}`),
      lvTabSelectedFontColor: '#fff',
      lvTabFontColor: text,
      grwFontColor: text,
      expBgColor: 'rgba(255,255,255,0.5)',
      expColor: fill,
      privilegeBgColor: ground,
      privilegeBgChangeColor: '#ffffff',
      privilegeFontColor: '#242424',
      privileges: privileges.slice(0, privilegeNum).map((privilege, i) => ({
        ...privilege,
        logo: image(`rights/${privilege.logo}`),
        isUnlock: !!mine && i < privilegeCountOf(mine),
      })),
    }
  })
