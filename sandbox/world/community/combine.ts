import { gameTexts } from './texts'

const openings = [
  '通勤路上',
  '午休二十分钟',
  '熬到凌晨',
  '周末睡到自然醒，',
  '出差住酒店，',
  '孩子睡着以后',
  '下雨没出门，',
  '断断续续玩了一个月，',
  '被朋友拉进来，',
  '网络卡得像放幻灯片，',
  '本来只想上线签个到，',
  '跟着弹幕瞎指挥，',
  '连输一整晚之后，',
  '手机只剩 3% 的电，',
  '在高铁上',
  '外卖还没到的时候',
  '重装游戏的第一天，',
  '闭着一只眼',
  '和室友打赌，',
]
const endings = [
  '手心全是汗。',
  '可惜没人看见。',
  '比涨工资还开心！',
  '截图发了三个群。',
  '明天请自己喝奶茶。',
  '原来我也可以。',
  '不多说了，睡觉。',
  '谢谢陌生队友。',
  '心跳到现在还没下来。',
  '我妈以为我中奖了。',
  '下一个目标安排上。',
  '感觉能吹一年。',
  '就是有点费肝。',
  '先让我缓一会儿。',
  '谁来夸夸我？',
  '然后手一抖忘了存档。',
  '值了。',
  '路过的猫都点了头。',
  '今天可以早点下班了吗？',
  '朋友圈只有我爸回了我。',
  '放下手机发现天亮了。',
]

/**
 * The text of filler post `n`. The three lists (8, 19 and 21 long) share no factor, so no combination repeats within
 * 3,192.
 */
export function combinedText(n: number): { gameId: string; text: string } {
  const { gameId, deeds } = gameTexts[n % gameTexts.length]!
  const turn = Math.floor(n / gameTexts.length)
  return {
    gameId,
    text: `${openings[turn % openings.length]}终于${deeds[turn % deeds.length]}，${endings[turn % endings.length]}`,
  }
}
