import type { ProductProp } from '../../../src/api/product'
import type { Cents } from '../../market/money'
import { picture } from '../../world/random'

export const categories = [
  { categoryId: '1', name: '礼包' },
  { categoryId: '2', name: '补给' },
  { categoryId: '3', name: '周边' },
  { categoryId: '4', name: '数码' },
] as const

/** A product's picture, by the number of its `face`. */
export const faceOf = ({ face }: { face: number }, view = 0) => picture('goods', face + view * 12, 600, 600)

/** What a product is, whichever game sells it. */
export interface Goods {
  name: string
  summary?: string
  category: (typeof categories)[number]['name']
  price: Cents
  /** Before the discount. */
  oriPrice?: Cents
  /** Delivered to a role of the linked member account. */
  isGift?: boolean
  /** What can be chosen. Every combination is a SKU. */
  spec?: Record<string, string[]>
  /** Each next value of the first choice costs this much more. */
  step?: Cents
  /** Of each combination, in order; the last one holds for the rest. Null: it isn't made. */
  stocks?: (number | null)[]
  limit?: { strategy: 'ONCE' | 'WEEK' | 'MONTH' | 'ACCOUNT'; num: number }
  minBuyQuantity?: number
  props?: ProductProp[]
  isSkuless?: boolean
}

const prop = (icon: string, name: string, propsNum: number | string): ProductProp => ({
  img: `static/img/rights/${icon}.png`,
  name,
  propsNum,
})
const coins = prop('coins', '金币', 2000)
const tickets = prop('ticket', '招募券', 10)

/** In the order of their pictures in `pictures/shop.ts`. */
export const goods: Goods[] = [
  {
    name: '新手成长礼包',
    summary: '每个账号一次，开局快人一步',
    category: '礼包',
    price: 600,
    oriPrice: 3000,
    isGift: true,
    limit: { strategy: 'ACCOUNT', num: 1 },
    props: [coins, tickets, prop('gift', '补给箱', 3), prop('trophy', '经验加成', '3天')],
  },
  {
    name: '金币补给袋',
    summary: '到账即用，多买多囤',
    category: '补给',
    price: 1250,
    isGift: true,
    spec: { 份量: ['小袋', '中袋', '大袋'] },
    step: 1000,
    stocks: [12_000, 10_000, 60],
    props: [coins],
  },
  {
    name: '周年庆典藏礼盒（含限定头像框、专属称号与纪念徽章）',
    category: '礼包',
    price: 32_800,
    isGift: true,
    limit: { strategy: 'ONCE', num: 2 },
    stocks: [30],
    props: [
      prop('crown-simple', '周年限定头像框', 1),
      prop('trophy', '专属称号', 1),
      prop('shield-star', '纪念徽章', 1),
      coins,
      tickets,
      prop('gift', '补给箱', 20),
    ],
  },
  {
    name: '招募券十连',
    summary: '每周两份，周一刷新',
    category: '补给',
    price: 6800,
    isGift: true,
    limit: { strategy: 'WEEK', num: 2 },
    props: [tickets],
  },
  {
    name: '主题T恤',
    summary: '凭兑换码在线下门店自提',
    category: '周边',
    price: 9990,
    oriPrice: 12_900,
    spec: { 颜色: ['曜石黑', '云白', '晨曦橙'], 尺码: ['S', 'M', 'L', 'XL'] },
    stocks: [20, 20, 8, null, 20, null, 2, 5, null, 0, 9],
  },
  { name: '马克杯', summary: '凭兑换码在线下门店自提', category: '周边', price: 3990, oriPrice: 4990 },
  {
    name: '联名无线手柄',
    summary: '凭兑换码在线下门店自提',
    category: '数码',
    price: 129_900,
    spec: { 颜色: ['联名限定'] },
    stocks: [0],
  },
  { name: '双肩包', summary: '补货中', category: '周边', price: 15_900, isSkuless: true },
  {
    name: '头戴式耳机',
    summary: '最后两件，凭兑换码在线下门店自提',
    category: '数码',
    price: 26_900,
    step: 13_000,
    spec: { 版本: ['有线版', '无线版'], 颜色: ['星空蓝', '月光银'], 附赠: ['收纳盒', '耳机架'] },
    stocks: [2, null, 2, 2, null, 2],
  },
  { name: '美术设定集', summary: '电子版，凭兑换码下载', category: '周边', price: 12_800 },
  {
    name: '体力药水',
    summary: '十瓶起售',
    category: '补给',
    price: 99,
    isGift: true,
    spec: { 口味: ['莓果', '薄荷'] },
    limit: { strategy: 'MONTH', num: 50 },
    minBuyQuantity: 10,
    props: [prop('gift', '体力药水', 1)],
  },
  { name: '限定徽章', summary: '凭兑换码在线下门店自提', category: '周边', price: 1800 },
]

export const categoryOf = ({ category }: Goods) => categories.find(({ name }) => name === category)!
