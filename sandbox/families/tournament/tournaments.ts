import type { TournamentRecord } from '../../../src/api/tournament'
import { picture } from '../../world/random'

/** When a tournament runs, in days from today. Without `days`, it is not known yet. */
export interface Tournament extends Omit<TournamentRecord, 'startDtEndDtStr'> {
  from: number
  days?: number
  isRecommended?: boolean
}

const rules = (format: string, prize: string) =>
  `<p>${format}</p><h3>赛程</h3><ul><li>海选：每晚 19:30</li><li>正赛：周六 14:00</li><li>决赛：周日 20:00</li></ul>` +
  `<h3>奖励</h3><p>${prize}</p><p>组队可以到<a href="/pagesPost/topicDetail?topic=${encodeURIComponent('周末开黑')}">#周末开黑</a>找人。</p>`

const lines: (Pick<Tournament, 'title' | 'from' | 'content'> & Partial<Tournament> & { scene: number })[] = [
  {
    scene: 5,
    title: '破晓先锋 城市争霸赛',
    from: -3,
    days: 12,
    isRecommended: true,
    content: rules('五人一队，三局两胜。每位选手只能代表一座城市。', '冠军队每人 300 个V币和限定头像框。'),
  },
  {
    scene: 2,
    title: '极速弯道 夏季公路赛：一百二十条弯道，跑完全程才算数',
    from: 4,
    days: 9,
    isRecommended: true,
    content: rules('单人计时，取三次中最好的一次。', '前十名获得赛车涂装。'),
  },
  {
    scene: 0,
    title: '赛事观赛团',
    from: -1,
    days: 20,
    isRecommended: true,
    tournamentType: 'URL',
    content: '/act/friends',
  },
  {
    scene: 8,
    title: '王牌牌局 百人擂台',
    from: -30,
    days: 6,
    content: rules('擂主守擂，十连胜封王。', '比赛已结束，恭喜擂主“半糖去冰”。'),
  },
  {
    scene: 11,
    title: '零号机甲 组装大师赛',
    from: 20,
    content: rules('只用初始零件，组装最快的机甲。', '奖励待公布。'),
  },
  {
    scene: 6,
    title: '墨染江湖 论剑',
    from: -60,
    days: 10,
    content: rules('一对一，不限兵器。', '比赛已结束，录像可在动态中回看。'),
  },
  {
    scene: 3,
    title: '社区赛报名入口',
    from: 1,
    days: 7,
    tournamentType: 'URL',
    content: `/pagesPost/topicDetail?topic=${encodeURIComponent('周末开黑')}`,
  },
]

export const tournaments: Tournament[] = lines.map(({ scene, ...line }, i) => {
  const cover = picture('scene', scene + 12 * 9, 1372, 688)
  return {
    tournamentId: String(8801 + i),
    tournamentType: 'TEXT',
    // One is only for the recommended strip.
    ...(line.tournamentType === 'URL' && line.isRecommended ? { recommendFileImg: cover } : { fileImg: cover }),
    ...line,
  }
})
