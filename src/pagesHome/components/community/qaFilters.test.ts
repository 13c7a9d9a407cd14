import { expect, it } from 'vitest'
import { noFilters, qaQuery } from './qaFilters'

it.each([
  [{}, {}],
  [{ sort: 'new' }, { orderBy: 'new' }],
  [{ game: 0 as unknown as string }, { gameId: 0 }],
  [{ status: 'resolved' }, { wendaStatus: 'resolved' }],
  [
    { sort: 'hot', status: 'pending', game: '1003' },
    { orderBy: 'hot', wendaStatus: 'pending', gameId: '1003' },
  ],
])('%o requests %o and nothing else', (chosen, expected) => {
  expect(qaQuery(2, 10, { ...noFilters(), ...chosen })).toStrictEqual({
    pageNum: 2,
    pageSize: 10,
    scene: 'homeWenda',
    ...expected,
  })
})
