/*
 * Serves the weekly issues to holders of a club card that has not expired. Each handler checks the
 * card first, then finds the issue by its number or the article by an id built from issue and
 * position.
 */
import type { WeeklyNewsApi } from '../../../src/api/weeklyNews'
import { mustExist, Refusal } from '../../reply'
import { serve } from '../../routes'
import type { Gamer } from '../../world'
import { clubCardsOf } from '../clubCard'
import { period } from '../community/format'
import { issues } from './issues'

const DAYS = 7
/**
 * Issue '1' gives '101' for its first item and '110' for its tenth.
 */
const idOf = (weeklyId: string, index: number) => `${weeklyId}${String(index + 1).padStart(2, '0')}`

export default serve<WeeklyNewsApi>(({ world }) => {
  function mustHoldCard({ gamerId }: Gamer) {
    if (clubCardsOf(world, gamerId).some(({ isExpired }) => !isExpired)) return
    throw new Refusal('weeklyNews.memberCardIsNull', '开通权益会员后可查看')
  }
  // Ids start at 1, so '1' is the first array entry. '0', '99' or a text that is no number finds
  // nothing and is refused.
  const mustIssue = (weeklyId: string) => mustExist(issues[Number(weeklyId) - 1], '这一期指南不存在')

  return {
    'POST /weeklyNews/getWeeklyDetail': ({ me, input }) => {
      mustHoldCard(me)
      // An empty id means the newest issue.
      const weeklyId = input.text('weeklyId') || '1'
      const { title, news } = mustIssue(weeklyId)
      return {
        weeklyId,
        title,
        weeklyDt: period(-DAYS * Number(weeklyId), DAYS - 1, world.clock.startedAt),
        content: news.map(one => `<h3>${one.title}</h3>${one.content}`).join('') || '<p>下周见。</p>',
      }
    },
    'POST /weeklyNews/getWeeklyNewsList': ({ me, input }) => {
      mustHoldCard(me)
      const weeklyId = input.must('weeklyId')
      return mustIssue(weeklyId).news.map(({ title, summary, fileImg }, i) => ({
        weeklyNewsId: idOf(weeklyId, i),
        title,
        summary,
        fileImg,
      }))
    },
    'GET /weeklyNews/getWeeklyNewsDetail/:weeklyNewsId': ({ me, input }) => {
      mustHoldCard(me)
      const id = input.must('weeklyNewsId')
      // Builds the id of every item and compares, so no id has to be split back into issue and
      // position.
      const found = issues.flatMap(({ news }, i) => news.filter((_, n) => idOf(String(i + 1), n) === id))
      return mustExist(found[0], '这篇指南不存在')
    },
  }
})
