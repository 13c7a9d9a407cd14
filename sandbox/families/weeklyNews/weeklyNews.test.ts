/*
 * Checks who may read the weekly issues and that list and articles agree, by calling the sandbox
 * as different players.
 */
import { expect, it } from 'vitest'
import { openSandbox } from '../../openSandbox'

const { player, caller } = openSandbox({ posts: 0 })
const REFUSED = 'weeklyNews.memberCardIsNull'

// The codes stand in the order of the three calls below. The empty `weeklyId` falls back to issue
// 1, and '110' is its tenth and last item.
it.each([
  ['a card holder', player('13800000001'), ['succ', 'succ', 'succ']],
  ['an expired card', player('13800000009'), [REFUSED, REFUSED, REFUSED]],
  ['no card', player('13800000002'), [REFUSED, REFUSED, REFUSED]],
  ['a visitor', caller(), ['invalidticket', 'invalidticket', 'invalidticket']],
])('%s', async (_, client, codes) => {
  const replies = await Promise.all([
    client.post('/weeklyNews/getWeeklyDetail', { weeklyId: '' }),
    client.post('/weeklyNews/getWeeklyNewsList', { weeklyId: '1' }),
    client.get('/weeklyNews/getWeeklyNewsDetail/:weeklyNewsId', { weeklyNewsId: '110' }),
  ])
  expect(replies.map(({ code }) => code)).toEqual(codes)
})

// Issue 2 has three items; each listed id must lead to the article of the same title.
it('every item of an issue has an article', async () => {
  const client = player('13800000001')
  const { data: list } = await client.post('/weeklyNews/getWeeklyNewsList', { weeklyId: '2' })
  for (const { weeklyNewsId, title } of list!)
    expect((await client.get('/weeklyNews/getWeeklyNewsDetail/:weeklyNewsId', { weeklyNewsId })).data!.title).toBe(
      title,
    )
  // Asked as a card holder, so the refusal comes from the missing issue and not from the card
  // check.
  expect((await client.post('/weeklyNews/getWeeklyDetail', { weeklyId: '99' })).code).toBe('data_not_found')
})
