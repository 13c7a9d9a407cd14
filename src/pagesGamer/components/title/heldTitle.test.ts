import { expect, test } from 'vitest'
import type { TitleRecord } from '@/api/gamerTitle'
import { heldTitle } from './heldTitle'

const record = (titleLevelIndex: number, titleRecordId?: string) => ({ titleLevelIndex, titleRecordId }) as TitleRecord

test.each([
  [[record(3), record(1, 'a'), record(2, 'b'), record(2, 'c')], 'b'],
  [[record(0, 'a')], 'a'],
  [[record(1, ''), record(2)], undefined],
])('the highest level held is shown: %#', (records, shown) => {
  expect(heldTitle(records)?.titleRecordId).toBe(shown)
})
