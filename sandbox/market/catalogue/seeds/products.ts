/*
 * Builds the standard services for sale, and the zones that services are listed in. Each entry of
 * `lines` names a zone and a kind: `seedProducts` takes the game from the zone and the texts, tags
 * and SKUs from the kind, then derives the prices from the zone number. Products and SKUs are new
 * objects on each call, but the tag arrays stay shared through `kinds`, so changing one in place
 * would change every product of that kind.
 */
import { games } from '../../../world/games'
import { picture } from '../../../world/random'
import type { Product, Zone } from '../records'
import { cast, TAKEN_DOWN_PRODUCT } from './cast'
import { poster, servicePicture } from './pictures'

/** The games in which services are sold. */
export const marketGames = games.slice(0, 8)

/**
 * Game 1001 has two zones, 401 and 409, so a game id alone does not determine a zone.
 */
export const zones: Zone[] = [
  ...marketGames.map(({ gameId, name, logo }, i) => ({
    zoneId: String(401 + i),
    zoneName: name,
    gameId,
    logoImg: logo,
  })),
  { zoneId: '409', zoneName: '星穹旅团深空专区', gameId: '1001', logoImg: picture('topic', 15, 256, 256) },
]

export const skillZones: Zone[] = marketGames
  .slice(0, 6)
  .map(({ gameId, name, logo }, i) => ({ zoneId: String(451 + i), zoneName: name, gameId, logoImg: logo }))

/**
 * Coins become cents in `seedProducts`. The fields go by position, so a member price needs a
 * remark before it.
 */
type SkuLine = [name: string, coins: number, remark?: string, memberCoins?: number]

interface Kind {
  tags: string[]
  intro: string
  skus: SkuLine[]
}

/**
 * `satisfies` checks the shape but keeps the literal keys, by which `lines` is typed. The keys
 * also serve as theme and poster names for the pictures, so a new kind needs an entry there too.
 */
const kinds = {
  play: {
    tags: ['轻松开黑', '语音陪伴', '秒接单'],
    intro: '不用等朋友上线。下单后平台为你匹配一位在线的vez,全程语音,输赢都开心。不合拍可以免费更换。',
    skus: [
      ['局', 15, '单局约20分钟'],
      ['小时', 40, '不限局数', 36],
      ['3小时', 108, '连玩更划算', 98],
    ],
  },
  rank: {
    tags: ['高分段', '稳定发挥', '赛后复盘', '可指定位置', '全程语音'],
    intro: '高分段vez与你并肩作战,边打边讲思路。每局结束后用两分钟复盘,下一局就能用上。',
    skus: [
      ['局', 28, '中低分段'],
      ['高分局', 45, '高分段,需提前说明段位', 42],
      ['5局', 128, '24小时内打完'],
      ['10局', 238],
    ],
  },
  coach: {
    tags: ['一对一', '新手友好', '课后笔记'],
    intro: '先看你打一局,再按你的习惯定练法。从键位、意识到配装一次讲透,课后附一份专属笔记。',
    skus: [
      ['节', 59.9, '45分钟'],
      ['3节', 168, '一周内上完', 158],
    ],
  },
  guide: {
    tags: ['不剧透', '路线规划'],
    intro: '熟悉每个角落的向导陪你走一趟,该拿的一个不漏,想自己琢磨的地方绝不多嘴。',
    skus: [['次', 9.9, '约30分钟']],
  },
  custom: {
    tags: ['客服定制', '多人车队', '时间灵活'],
    intro: '人数、时间、玩法都由你定。先和客服聊聊你的想法,我们来安排最合适的vez。',
    skus: [
      ['场', 188, '2小时,最多4人'],
      ['半天', 388, '4小时,最多4人'],
    ],
  },
} satisfies Record<string, Kind>

/**
 * The position decides the id: the first line becomes product 4101 and the 24th becomes 4124, the
 * one in TAKEN_DOWN_PRODUCT. New lines belong at the end, or the ids after them shift. A seller id
 * makes the product P2PS.
 */
const lines: [zoneId: string, kind: keyof typeof kinds, name: string, summary: string, sellerId?: string][] = [
  ['401', 'play', '星穹旅团 · 星海同游', '有人同行,再远的星系也不无聊'],
  ['401', 'coach', '三分甜的舰长私教课', '全服前十舰长亲自带教', cast.signature],
  ['401', 'custom', '旅团包场定制', '生日局、团建局,说出你的想法'],
  ['401', 'rank', '星域竞技场冲榜', '赛季末也能稳稳上榜'],
  ['401', 'guide', '隐藏星球巡礼', '十二颗隐藏星球,一次走遍'],
  ['409', 'rank', '深空裂隙攻坚队', '最难的一层,我们陪你过'],
  ['409', 'guide', '深空遗迹寻宝', '宝箱位置都记在脑子里'],
  ['402', 'play', '山海行纪 · 结伴踏青', '看风景、拍合照、抓异兽'],
  ['402', 'guide', '异兽图鉴补完', '差的那几只,今天就收齐'],
  ['402', 'coach', '御兽入门课', '从第一只异兽养起'],
  ['403', 'coach', '漂移特训营', '一节课学会连续过弯'],
  ['403', 'rank', '极速弯道 · 车队排位', '有人替你挡风,只管冲线'],
  ['403', 'play', '道具赛欢乐局', '香蕉皮管够'],
  ['404', 'rank', '无尽长夜双人守塔', '一起守到第一百夜'],
  ['404', 'guide', '灯塔布阵指点', '卡关的阵型,看一眼就懂'],
  ['405', 'play', '云端牧场 · 串门搭子', '浇水、剪羊毛、聊聊天'],
  ['405', 'custom', '牧场改造计划', '把你的云朵变成样板间'],
  ['406', 'rank', '破晓先锋 · 五排上分', '指挥、突击、支援都有人'],
  ['406', 'coach', '三分甜的枪法矫正课', '准星不再乱飘', cast.signature],
  ['406', 'play', '深夜娱乐局', '不看战绩,只管开心'],
  ['407', 'rank', '墨染江湖 · 论剑双排', '你出招,我补刀'],
  ['407', 'coach', '连招拆解课', '一笔一划拆给你看'],
  ['408', 'guide', '深海回声 · 解谜陪跑', '只给提示,不给答案'],
  ['401', 'play', '周年庆限定同游', '活动已经结束啦'],
  ['404', 'coach', '听雨的守塔心得课', '不定期开课,上线才能约', cast.offline],
]

export const seedProducts = (): Product[] =>
  lines.map(([zoneId, kind, name, summary, sellerId], i) => {
    const productId = String(4101 + i)
    const { gameId } = zones.find(zone => zone.zoneId === zoneId)!
    const { tags, intro, skus }: Kind = kinds[kind]
    // The first game keeps the round prices; the others differ a little.
    const markup = (Number(zoneId) - 401) % 4
    // Adds the markup once for every 20 coins begun. In zone 403 the markup is 2, so 15 coins
    // become 17, or 1700 cents, and 108 become 108 + 2 * 6 = 120, or 12000 cents.
    const price = (coins: number) => Math.round((coins + markup * Math.ceil(coins / 20)) * 100)
    return {
      productId,
      zoneId,
      gameId,
      bizType: sellerId ? 'P2PS' : kind === 'custom' ? 'KF' : 'P2P',
      sellerId,
      name,
      summary,
      intro,
      tags,
      faceImg: servicePicture(gameId, kind, i % 7, 420, 420),
      carouselImgs: [0, 1, 2].map(n => servicePicture(gameId, kind, (i % 7) + n, 750, 838)),
      srvImgs: [poster(kind, gameId), poster('steps', gameId)],
      skus: skus.map(([name, coins, remark, memberCoins], n) => ({
        skuId: `${productId}0${n + 1}`,
        productId,
        name,
        price: price(coins),
        memberPrice: memberCoins && price(memberCoins),
        remark,
      })),
      isTakenDown: productId === TAKEN_DOWN_PRODUCT,
    }
  })
