import type { ActivityRecord } from '../../../src/api/activity'
import { picture } from '../random'

/** When an activity runs, in days from today. */
export interface Activity extends Omit<ActivityRecord, 'startDtEndDtStr'> {
  from: number
  days: number
  isRecommended?: boolean
  /** The games that list it. Absent: all that are released. */
  gameIds?: string[]
}

const article = (...paragraphs: string[]) => paragraphs.map(text => `<p>${text}</p>`).join('')

const lines: (Pick<Activity, 'title' | 'content' | 'from' | 'days'> & Partial<Activity>)[] = [
  {
    title: '截图大赛第二季：把最想留住的一帧给我们看',
    from: -5,
    days: 20,
    isRecommended: true,
    content: article(
      '带上话题“每日截图”发布动态就算报名。',
      '<strong>一等奖</strong>：机械键盘一把；<strong>参与奖</strong>：每人 5 个V币。',
      '评委只看画面，不看等级。',
    ),
  },
  {
    title: '周末双倍成长',
    from: -1,
    days: 3,
    isRecommended: true,
    content: article('周六零点到周日二十四点，发布和回答都有双倍成长值。'),
  },
  {
    title: '小屋改造计划',
    gameIds: ['1001', '1005', '1011'],
    from: -12,
    days: 30,
    content: article(
      '不论是牧场、飞船还是车厢，改造前后各拍一张，让大家看看你的手艺。',
      '入选作品会挂在话题页一个月。',
    ),
  },
  {
    title: '新人周：回答一个新手问题',
    from: -3,
    days: 7,
    content: article('被采纳的答案额外获得 10 个V币，每天最多三次。'),
  },
  {
    title: '找个人带你飞',
    gameIds: ['1001', '1002', '1003'],
    from: -20,
    days: 60,
    isRecommended: true,
    activityType: 'URL',
    content: '/pagesTabbar/serviceC2C/index',
  },
  {
    title: '任务大厅上新',
    gameIds: ['1001', '1002', '1003'],
    from: -2,
    days: 14,
    activityType: 'URL',
    content: '/pages/task/task',
  },
  { title: '', from: -8, days: 25, isRecommended: true, activityType: 'URL', content: '/pagesShop/shop?gameId=1001' },
  {
    title: '老朋友回来啦',
    from: -30,
    days: 45,
    content: article('三十天没有登录的朋友，回来就送一张头像框。', '你的位置一直留着。'),
  },
  {
    title: '夏夜故事会',
    gameIds: ['1001', '1002'],
    from: 2,
    days: 10,
    content: article('写下你在游戏里遇到过的、最难忘的一个人。不限字数，不限文采。'),
  },
  {
    title: '社区读书角',
    from: -40,
    days: 20,
    content: article('游戏里读到过的好句子，抄一句在这里。活动已结束，谢谢 1,204 位抄书人。'),
  },
]

export const activities: Activity[] = lines.map((line, i) => ({
  activityId: String(801 + i),
  activityType: 'TEXT',
  ...line,
  // Some have an image for the recommended strip only.
  ...(line.title
    ? { fileImg: picture('scene', 100 + i, 1372, 688) }
    : { fileImg: '', recommendFileImg: picture('scene', 100 + i, 1280, 644) }),
}))
