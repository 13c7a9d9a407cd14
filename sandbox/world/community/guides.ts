import { DAY } from '../../clock'
import type { World } from '..'
import { EMPTY_GAME } from '../games'
import { createRandom, picture } from '../random'
import type { Post } from './posts'
import { gameTexts } from './texts'

const released = gameTexts.filter(({ gameId }) => gameId !== EMPTY_GAME)

const guideTypes = [
  { strategyTypeId: '1', name: '新手入门' },
  { strategyTypeId: '2', name: '进阶技巧' },
  { strategyTypeId: '3', name: '成就收集' },
]

/** The editors' focus: these games have more guides, and types that are still waiting for theirs. */
const BIG_GAMES = ['1001', '1002']
const LESSONS = 12
const plannedTypes = [
  { strategyTypeId: '4', name: '版本前瞻' },
  { strategyTypeId: '5', name: '阵容搭配' },
  { strategyTypeId: '6', name: '彩蛋考据' },
]

export function guideTypesOf(gameId: string) {
  if (BIG_GAMES.includes(gameId)) return [...guideTypes, ...plannedTypes]
  return released.some(game => game.gameId === gameId) ? guideTypes : []
}

/** What a post has when it is a guide, whose content is HTML. */
export interface Guide {
  type: (typeof guideTypes)[number]
  publisher: string
  summary: string
  pvNum: number
}

interface Article {
  title: string
  summary: string
  sections: [heading: string, html: string][]
}

const steps = (...items: string[]) => `<ol>${items.map(item => `<li>${item}</li>`).join('')}</ol>`

/** One for each type, written around a game's name and what one does in it. */
const articles: ((name: string, deeds: string[]) => Article)[] = [
  (name, [first, second, third]) => ({
    title: `《${name}》开荒指南：前三天做好这几件事`,
    summary: `刚进《${name}》不知道先做什么？照着这份清单走，少绕很多弯路。`,
    sections: [
      ['先改设置', '<p>把画质调到<strong>流畅</strong>，关掉自动锁定，再花两分钟把按键挪到顺手的位置。</p>'],
      ['三个小目标', steps(`第一天：${first}`, `第二天：${second}`, `第三天：${third}`)],
      ['别急着花资源', '<p>前期送的材料看着多，中期一定不够用。拿不准的先存着，不会过期。</p>'],
    ],
  }),
  (name, deeds) => ({
    title: `如何${deeds[3]}？一篇讲透思路和细节`,
    summary: `这是《${name}》里被问得最多的难点，其实只差一点准备和节奏。`,
    sections: [
      ['为什么总是差一点', '<p>多数失败不是手慢，而是<strong>开局太急</strong>。前半段求稳，把机会留到最后。</p>'],
      ['练习方法', steps('先不求结果，完整看一遍流程', '把最容易出错的一段单独练十遍', '连续失败三次就休息五分钟')],
      ['再进一步', `<p>熟练以后可以试着${deeds[4]}，思路是相通的。</p>`],
    ],
  }),
  (name, deeds) => ({
    title: `《${name}》容易错过的成就一览`,
    summary: '有些成就游戏里没有任何提示，我们按推荐的顺序整理好了。',
    sections: [
      ['推荐顺序', steps(...deeds.slice(4))],
      ['没有解锁怎么办', '<p>成就在回到主界面时才会结算。中途退出的话，需要重新完成一次。</p>'],
    ],
  }),
]

/** One guide of each type for each released game, then older ones for the big games; newest first. */
export function createGuides({ clock, games, gamers }: World): Post[] {
  const random = createRandom(31)
  const editor = [...gamers.values()].find(gamer => gamer.isOfficial)!
  const guides = released.flatMap(({ gameId, deeds }, game) =>
    guideTypes.map((type, kind): Post => {
      const number = game * guideTypes.length + kind
      const { name } = games.get(gameId)!
      const { title, summary, sections } = articles[kind]!(name, deeds)
      const cover = picture('scene', game + 12 * (kind + 1), 1280, 720)
      return {
        postId: String(40_001 + number),
        dataType: 'game_strategy',
        gamerId: editor.gamerId,
        gameId,
        title,
        content:
          `<p>${summary}</p><p><img src="/res/${cover}" width="1280" height="720"></p>` +
          sections.map(([heading, html]) => `<h3>${heading}</h3>${html}`).join(''),
        topicList: [],
        createdAt: clock.now() - (number + 2) * DAY,
        postImgs: [cover],
        isRecommend: kind === 0,
        isFeatured: number % 4 < 2,
        commentNum: kind === 2 ? 0 : random.between(3, 24),
        earlierLikes: random.between(0, 400),
        guide: { type, publisher: `${name}攻略组`, summary, pvNum: random.between(800, 30_000) },
      }
    }),
  )
  const older = guides
    .filter(({ gameId = '', guide }) => BIG_GAMES.includes(gameId) && guide?.type === guideTypes[0])
    .flatMap(lessonsAfter)
  return [...guides, ...older]
}

/** A beginner's lesson for each thing that one does in the game of this first guide. */
function lessonsAfter(first: Post, game: number): Post[] {
  const { deeds } = released.find(({ gameId }) => gameId === first.gameId)!
  return Array.from({ length: LESSONS }, (_, i) => {
    const deed = deeds[i % deeds.length]!
    const summary = `这一课只讲一件事：${deed}。`
    return {
      ...first,
      postId: String(40_101 + game * LESSONS + i),
      title: `新手课堂第${LESSONS - i}课：${deed}`,
      content: `<p>${summary}</p>${steps('先看一遍别人怎么做', '把补给带够再出发', '失败了就记下卡在哪一步')}`,
      createdAt: first.createdAt - (40 + i) * DAY,
      postImgs: [picture('scene', game + 12 * (i + 4), 1280, 720)],
      isRecommend: i === 3,
      isFeatured: i % 4 === 1,
      commentNum: 0,
      earlierLikes: 3 * i,
      guide: { ...first.guide!, summary, pvNum: 420 + 137 * i },
    }
  })
}
