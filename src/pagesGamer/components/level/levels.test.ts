import { flushPromises } from '@vue/test-utils'
import { afterEach, expect, test, vi } from 'vitest'
import type { GamerGameLevel } from '@/api/gamerLevel'
import { http } from '@/utils/network/http'
import { inScope } from '../../../../tests/inScope'
import { lineWidth, requirementText } from './levelProgress'
import { useShownLevels } from './useShownLevels'

afterEach(() => vi.restoreAllMocks())

test.each([
  [1, 3, '3\u00a0Exp', '33%'],
  [2, 3, '3\u00a0Exp', '67%'],
  [145, 1000, '1000\u00a0Exp', '15%'],
  [5, 5, 'MAX', '100%'],
  [0, 0, 'MAX', '100%'],
])('%i of %i experience reads %s and fills %s', (totalExp, nextLevelIndexExpRequired, text, width) => {
  const level = { totalExp, nextLevelIndexExpRequired }
  expect([requirementText(level), lineWidth(level)]).toEqual([text, width])
})

test('each level changes once, whatever happens to the others, and only a true response changes the screen', async () => {
  const level = (achievementId: string, isShow = false) => ({ achievementId, isShow }) as GamerGameLevel
  const post = vi.spyOn(http, 'post').mockResolvedValue({
    data: { gamerLevels: [level('a', true), level('b'), level('c')], showGamerLevels: [level('gone'), level('a')] },
  } as never)
  const { levels, showGameLevels, hideGamerLevels } = (await inScope(useShownLevels)).result
  await flushPromises()
  const { gamerLevels } = levels.data!
  const worn = () => levels.data!.showGamerLevels.map(({ achievementId }) => achievementId)

  post.mockResolvedValue({ data: false } as never)
  await showGameLevels(gamerLevels[1]!)
  expect(worn()).toEqual(['gone', 'a'])

  post.mockClear().mockResolvedValue({ data: true } as never)
  const [, second] = gamerLevels
  await Promise.all([showGameLevels(second!), showGameLevels(second!), hideGamerLevels(level('a'))])
  expect(post).toHaveBeenCalledTimes(2)
  expect(worn()).toEqual(['gone', 'b'])

  await hideGamerLevels(level('gone'))
  expect(worn()).toEqual(['b'])
  expect(gamerLevels.map(({ isShow }) => isShow)).toEqual([false, true, false])
})
