export interface FilterOption {
  name: string
  value: string
}

export const gamerTabs = [
  { name: '综合', orderBy: 'zh' },
  { name: '新晋', orderBy: 'xj' },
  { name: '人气', orderBy: 'rq' },
] as const

export const sexList: FilterOption[] = [
  { name: '男', value: 'M' },
  { name: '女', value: 'F' },
]

export const starList: FilterOption[] = '白羊 金牛 双子 巨蟹 狮子 处女 天秤 天蝎 射手 摩羯 水瓶 双鱼'
  .split(' ')
  .map(sign => ({ name: `${sign}座`, value: `${sign}座` }))
