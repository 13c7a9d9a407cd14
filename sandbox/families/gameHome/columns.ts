import type { GameColumn, HomeModule } from '../../../src/api/gameHome'

const columnNames = {
  home: '首页',
  clubRecommend: '俱乐部',
  strategy: '攻略',
  post: '动态',
  wenda: '问答',
  activity: '活动',
  quest: '任务',
  customerService: '值班vez',
  tool: '工具',
  shop: '商城',
}
type Code = keyof typeof columnNames

const moduleNames: Record<HomeModule, string> = {
  booking: '预约',
  product: '推荐商品',
  banner: '横幅',
  information: '资讯',
  realPicture: '实机画面',
  strategy: '热门攻略',
  post: '热门动态',
  gameComment: '点评',
}

const allColumns = Object.keys(columnNames) as Code[]
const allModules = Object.keys(moduleNames) as HomeModule[]
const usual: HomeModule[] = ['banner', 'information', 'realPicture', 'strategy', 'post', 'gameComment']

/** What the editors have switched on for each game. Without "home", a game opens on its first column. */
const layouts: Record<string, [columns: Code[], modules: HomeModule[]]> = {
  1001: [allColumns, allModules],
  1002: [allColumns, [...usual, 'product']],
  1003: [['home', 'post', 'clubRecommend', 'activity', 'quest', 'shop'], usual],
  1004: [
    ['home', 'strategy', 'wenda', 'tool', 'shop'],
    ['product', 'strategy', 'gameComment'],
  ],
  1005: [
    ['home', 'post', 'activity', 'shop'],
    ['banner', 'post', 'gameComment'],
  ],
  1006: [['shop', 'post', 'clubRecommend', 'quest', 'customerService'], []],
  1007: [
    ['home', 'strategy', 'post', 'wenda', 'clubRecommend', 'tool'],
    [...usual, 'booking'],
  ],
  1008: [
    ['home', 'strategy', 'wenda'],
    ['realPicture', 'strategy', 'post', 'gameComment'],
  ],
  1009: [['home', 'post', 'quest', 'customerService'], usual],
  1010: [['home', 'post'], []],
  1011: [['shop', 'strategy', 'post', 'wenda'], []],
  1012: [allColumns, allModules],
}

export function columnsOf(gameId: string): GameColumn[] {
  const [columns = [], modules = []] = layouts[gameId] ?? []
  const children = modules.map(module => ({ code: `home.${module}`, name: moduleNames[module] }))
  return columns.map(code => ({ code, name: columnNames[code], children: code === 'home' ? children : [] }))
}
