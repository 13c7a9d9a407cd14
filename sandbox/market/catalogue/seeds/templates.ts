import { picture } from '../../../world/random'
import type { Template } from '../records'
import { marketGames } from './products'

const lines: [name: string, skuName: string, coins: number, productIntro: string][] = [
  ['娱乐陪玩', '小时', 50, '全程语音,想玩什么模式都可以'],
  ['轻松一局', '局', 12.5, '先来一局,看看合不合拍'],
  ['排位双排', '局', 30, '认真打,陪你稳稳上分'],
  ['新手教学', '节', 68, '从零讲起,问多少遍都不嫌烦'],
  ['对局复盘', '次', 20, '看你的录像,找出三个能马上改的地方'],
  ['整晚畅玩', '晚', 168, '晚八点到十二点,时间都留给你'],
]

/** The ids count from 5101 in the first game, from 5201 in the second. */
export const seedTemplates = (): Template[] =>
  marketGames.flatMap(({ gameId, name: productName }, g) =>
    lines.map(([name, skuName, coins, productIntro], i) => ({
      skuTemplateId: String(5101 + g * 100 + i),
      gameId,
      productName,
      name,
      skuName,
      productIntro,
      faceImg: picture('scene', g + i * 12, 320, 320),
      srvImg: picture('scene', g + i * 12, 750, 1000),
      priceBase: coins * 100,
      priceLevel: coins < 25 ? 1 : coins < 60 ? 2 : 3,
      customRates: [60, 100],
      firstOrderRates: [30, 90],
    })),
  )
