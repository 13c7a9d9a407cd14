import type { Theme } from '../../../pictures/services'
import type { Template } from '../records'
import { poster, servicePicture } from './pictures'
import { marketGames } from './products'

const lines: [name: string, skuName: string, coins: number, productIntro: string, theme: Theme][] = [
  ['娱乐陪玩', '小时', 50, '全程语音,想玩什么模式都可以', 'play'],
  ['轻松一局', '局', 12.5, '先来一局,看看合不合拍', 'guide'],
  ['排位双排', '局', 30, '认真打,陪你稳稳上分', 'rank'],
  ['新手教学', '节', 68, '从零讲起,问多少遍都不嫌烦', 'coach'],
  ['对局复盘', '次', 20, '看你的录像,找出三个能马上改的地方', 'coach'],
  ['整晚畅玩', '晚', 168, '晚八点到十二点,时间都留给你', 'custom'],
]

/** The ids count from 5101 in the first game, from 5201 in the second. */
export const seedTemplates = (): Template[] =>
  marketGames.flatMap(({ gameId, name: productName }, g) =>
    lines.map(([name, skuName, coins, productIntro, theme], i) => ({
      skuTemplateId: String(5101 + g * 100 + i),
      gameId,
      productName,
      name,
      skuName,
      productIntro,
      faceImg: servicePicture(gameId, theme, i, 320, 320),
      srvImg: poster(theme, gameId),
      priceBase: coins * 100,
      priceLevel: coins < 25 ? 1 : coins < 60 ? 2 : 3,
      customRates: [60, 100],
      firstOrderRates: [30, 90],
    })),
  )
