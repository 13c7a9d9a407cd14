/*
 * Builds the fixed weekly issues from one table of stories. `toNews` turns a row into a news item,
 * and each issue takes a slice: all ten rows, rows 4 to 6, or none. The routes number issues by
 * their position, so reordering the array changes their ids.
 */
import type { WeeklyNewsDetail } from '../../../src/api/weeklyNews'
import { picture } from '../../world/random'

interface Issue {
  title: string
  news: WeeklyNewsDetail[]
}

/**
 * `scene` is an offset below 12: scene 5 gives picture 125 in the list and 137 in the article, so
 * the two ranges never meet.
 */
const stories: [scene: number, title: string, summary: string, source: string][] = [
  [5, '新赛季上分推荐', '三位上手快、容错高的角色，以及他们各自最怕的对手。', '攻略组'],
  [0, '星穹旅团：第十三星区今日开放', '新航线、新方言，还有一位一直在等你的船员。', '星穹旅团'],
  [2, '极速弯道改了漂移手感', '弯前松油门的时间缩短了，老玩家需要重新练习。', '极速弯道'],
  [4, '云端牧场迎来剪毛季', '这周的羊毛能换限定围巾，记得每天上线一次。', '软糖软件'],
  [3, '暮光守卫：最后一座灯塔的新守法', '把重炮放在第二层，第三波会轻松很多。', '玩家 灯塔守夜人'],
  [8, '王牌牌局禁用了两张牌', '官方说明了原因，也给出了补偿。', '赤轮游戏'],
  [7, '深海回声的隐藏结局', '不剧透，只告诉你在哪里停下来听。', '攻略组'],
  [11, '零号机甲开放自定义涂装', '可以导入自己的图案，审核一般需要一天。', '铁砧互娱'],
  [10, '荒原列车下周停服维护', '周四 02:00 至 06:00，结束后发放补偿。', '北塔工作室'],
  [9, '喵星厨房：今天的客人不挑食', '一次更新修好了橘猫的食谱，也修好了玩家的心情。', '软糖软件'],
]

/**
 * `i` is the place within the issue, not the table. Items 0, 3, 6 and 9 get no list picture even
 * with `hasPictures`; the article keeps its own.
 */
const toNews =
  (hasPictures: boolean) =>
  ([scene, title, summary, source]: (typeof stories)[number], i: number): WeeklyNewsDetail => ({
    title,
    summary,
    source,
    fileImg: hasPictures && i % 3 ? picture('scene', scene + 12 * 10, 1280, 720) : undefined,
    content:
      `<p>${summary}</p><p><img src="/res/${picture('scene', scene + 12 * 11, 1280, 720)}" width="1280" height="720"></p>` +
      '<p>更新内容以游戏内公告为准。有不同的看法，欢迎发布动态告诉大家。</p>',
  })

/** The newest first: one with everything, one without pictures, and one that holds nothing yet. */
export const issues: Issue[] = [
  { title: '本周指南：新赛季上分英雄推荐', news: stories.map(toNews(true)) },
  { title: '上周指南：慢慢玩也很好', news: stories.slice(4, 7).map(toNews(false)) },
  { title: '编辑休息了一周', news: [] },
]
