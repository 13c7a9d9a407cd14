import { expect, test } from 'vitest'
import { serviceDaysText } from '@/components/service/serviceDays'
import { nearestStars, parseSummary } from './scores'
import { readProperties } from './skillService'

test.each([
  ['1,2,3,4,5,6,7', '周一至周日'],
  ['1,2,4,6,7', '周一、周二、周四、周六、周日'],
  ['1,2,3,5,6,7', '周一至周三、周五至周日'],
  ['2,3,4,6', '周二至周四、周六'],
  ['7,6,1', '周一、周六、周日'],
  ['', ''],
  [null, ''],
])('the days %s read "%s"', (days, text) => expect(serviceDaysText(days)).toBe(text))

test('only properties without a place of their own become rows, whether their ids are numbers or texts', () => {
  const properties = [1, '2', 3, '4', 6, 5].map(id => ({ id, fieldName: '', value: `value ${id}` }))
  expect(readProperties(properties)).toMatchObject({
    skillImg: 'value 2',
    subtitle: 'value 3',
    rows: [{ id: 6 }, { id: 5 }],
  })
})

test.each([
  [4.5, 5],
  ['4.49', 4],
  ['n/a', 0],
  [undefined, 0],
])('an average of %s lights %i stars', (average, stars) => expect(nearestStars(average)).toBe(stars))

test.each([
  ['{"averageStar":"4.7","skillsrvCommentCount":3}', { averageStar: '4.7', skillsrvCommentCount: 3 }],
  ['{"averageStar":"加我好友领奖"}', {}],
  ['null', {}],
  ['{broken', {}],
  [undefined, {}],
])('a summary in a link keeps only figures: %s', (json, figures) => expect(parseSummary(json)).toEqual(figures))
