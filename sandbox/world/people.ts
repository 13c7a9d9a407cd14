import { createRandom, picture } from './random'

const names = [
  '阿柚',
  '夜航船',
  '三分甜',
  '老猫不睡',
  '北巷',
  '糯米团子',
  '风见',
  '一只小鹿',
  '陈皮',
  '南瓜马车',
  '闪电五连鞭',
  '白桃乌龙',
  '青木',
  '听雨',
  '半糖去冰',
  '机械师老周',
  '灯塔守夜人',
  '小鱼干',
  '鹿鸣',
  '今晚不上分',
  '雾里看花',
  '奶油泡芙',
  '大橘为重',
  '山有木兮',
  '零点便利店',
  '冷门选手',
  '咸鱼翻身',
  '长安旧梦',
  '柠檬精',
  '追光者',
  '阿土',
  '星期八',
  '没有名字的怪兽',
  '海盐汽水',
  '指挥官小林',
  '云上牧羊',
  '铁锅炖自己',
  '初雪',
  'Echo',
  '特别特别特别特别长的名字测试一下会不会换行',
]
const cities = [
  '北京 北京',
  '上海 上海',
  '广东 广州',
  '广东 深圳',
  '浙江 杭州',
  '四川 成都',
  '湖北 武汉',
  '江苏 南京',
  '陕西 西安',
  '湖南 长沙',
]

export interface Gamer {
  gamerId: string
  nickName: string
  avatar: string
  /** "<province> <city>". */
  ipAddr: string
  sex?: 'M' | 'F'
  isOfficial: boolean
  /** A contracted gamer, or one of the higher tier. */
  identity?: 'SIGN' | 'STAR'
  dwClubName?: string
  likeGameId?: string
  /** "1998-3-7". */
  birthday?: string
  /** The region that the gamer has chosen to show. */
  province?: string
  city?: string
  tagIds?: string[]
  signature?: string
  /** What a seller shows to buyers. */
  coverImg?: string
  backgroundImgs?: string[]
  skillImgs?: string[]
  voiceFile?: string
  voiceDuration?: number
  /** The games looked at last, newest first. */
  visitedGameIds?: string[]
  /** Has chosen to appear offline. */
  isOffline?: boolean
}

const MORE_SELLERS = [7, 15, 19, 23, 27, 31, 39]

export const people: Gamer[] = names.map((nickName, i) => {
  const random = createRandom(i + 77)
  const ipAddr = random.one(cities)
  const [province, city] = ipAddr.split(' ')
  return {
    gamerId: String(20001 + i),
    nickName,
    avatar: i === 11 ? '' : picture('avatar', i, 200, 200),
    ipAddr,
    ...(i % 4 < 3 && { province, city }),
    sex: random.chance(0.5) ? 'M' : 'F',
    isOfficial: i === 16,
    identity: i % 9 === 2 ? 'STAR' : i % 4 === 1 || MORE_SELLERS.includes(i) ? 'SIGN' : undefined,
    dwClubName: i % 7 === 3 ? '破晓俱乐部' : undefined,
    likeGameId: String(1001 + (i % 12)),
    birthday: [random.between(1992, 2004), random.between(1, 12), random.between(1, 28)].join('-'),
  }
})
