import { picture } from '../random'

export interface Topic {
  topicId: string
  title: string
  faceImg: string
  description: string
  isOfficial: boolean
  creatorName: string
  views: number
}

const topicFace = (n: number) => picture('topic', n, 240, 240)

const lines: [title: string, description: string, creator?: string][] = [
  ['今日份快乐', '不用很大的事，一只羊、一把好牌、一句“辛苦了”都算。'],
  ['每日截图', '把今天最想留住的一帧放在这里。'],
  [
    '新手求助',
    '没有笨问题，只有还没被回答的问题。提问前可以先搜一搜，回答时请记得自己也迷过路。写清楚游戏、区服和卡住的地方，最好再配一张截图；问题解决以后，别忘了回来采纳帮到你的那个答案。',
  ],
  ['周末开黑', '约个时间，报个名字，到点就来。'],
  ['游戏里的风景', '停下来看看天，副本又不会跑。', '山有木兮'],
  ['神仙操作', '手指比脑子快的那几秒。', '闪电五连鞭'],
  ['版本吐槽', '有话好好说，说完继续玩。', '冷门选手'],
  ['组队吧', '缺人的来，缺队的也来。'],
  ['非酋日记', '别难过，你的运气只是在路上堵车。', '咸鱼翻身'],
  ['欧皇时刻', '吸一口，明天轮到你。', '大橘为重'],
  ['装修大赛', '小屋、飞船、车厢、机库，凡是能摆的都算。', '奶油泡芙'],
  ['手残党互助', '慢一点没关系，反正我们也没快过。', '小鱼干'],
  ['通关纪念', '片尾字幕放完了，说说你想说的。', '长安旧梦'],
  ['摸鱼时间', '老板来了就切屏。', '零点便利店'],
  ['老玩家回归', '密码还记得就好。', '没有名字的怪兽'],
  ['深夜副本', '声音小一点，隔壁睡了。', '听雨'],
  ['游戏音乐', '关掉画面也舍不得关掉的声音。', '初雪'],
  ['同人创作', '画的、写的、捏的、缝的，都欢迎。', '追光者'],
  ['1+1>2(情侣档)', '两个人一起输，也算赢。', '白桃乌龙'],
]

export const topics: Topic[] = lines.map(([title, description, creator], i) => ({
  topicId: String(301 + i),
  title,
  faceImg: topicFace(i),
  description,
  isOfficial: !creator,
  creatorName: creator ?? '灯塔守夜人',
  views: Math.round(186_000 / (i + 1) ** 0.9),
}))

/** Adds a gamer's topic, unless one has that title already. */
export function addTopic(all: Topic[], title: string, creatorName: string) {
  if (all.some(topic => topic.title === title)) return
  const [topicId, faceImg] = [String(301 + all.length), topicFace(all.length)]
  all.push({ topicId, title, faceImg, description: '', isOfficial: false, creatorName, views: 0 })
}
