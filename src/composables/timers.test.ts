import { ref } from 'vue'
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import { navigateBack, navigateTo } from '@shell/pages'
import { inScope } from '../../tests/inScope'
import { useCountdown } from './useCountdown'
import { usePoll } from './usePoll'

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())
const pass = (ms: number) => vi.advanceTimersByTimeAsync(ms)

describe('usePoll', () => {
  async function setup(results: unknown[] = []) {
    const { scope, result: poll } = await inScope(() => usePoll({ tries: 3 }))
    const check = vi.fn(async () => {
      const result = results.shift()
      if (result instanceof Error) throw result
      return result
    })
    const ended = vi.fn()
    poll.start(check).then(ended, (error: Error) => ended(error.message))
    await pass(0)
    return { scope, poll, seen: () => [check.mock.calls.length, ended.mock.lastCall?.[0]] }
  }

  it.each([
    [[undefined, false], 2, false],
    [[], 3, 'timeout'],
    [[undefined, new Error('refused')], 2, 'refused'],
  ])('%j ends after %i checks as %s', async (results, checks, outcome) => {
    const { seen } = await setup(results)
    await pass(9000)
    expect(seen()).toEqual([checks, outcome])
  })

  it('gives way to a newer run', async () => {
    const { poll, seen } = await setup()
    void poll.start(async () => undefined)
    await pass(9000)
    expect(seen()).toEqual([1, 'stopped'])
  })

  it('pauses under another page and ends with its own', async () => {
    const { scope, seen } = await setup()
    await navigateTo({ url: '/above' })
    await pass(9000)
    expect(seen()).toEqual([1, undefined])
    await navigateBack()
    await pass(0)
    scope.stop()
    await pass(9000)
    expect(seen()).toEqual([2, undefined])
  })
})

it('useCountdown follows the clock, and reports each end once, also one that had passed', async () => {
  const end = ref(Date.now() - 1)
  const onEnd = vi.fn()
  const { scope, result: seconds } = await inScope(() => useCountdown(() => end.value, onEnd))
  const seen = () => [seconds.value, onEnd.mock.calls.length]
  await pass(2000)
  expect(seen()).toEqual([0, 1])

  end.value = Date.now() + 60_000
  vi.setSystemTime(Date.now() + 50_000) // suspended in the background
  await pass(100)
  expect(seen()).toEqual([10, 1])
  await pass(20_000)
  expect(seen()).toEqual([0, 2])

  end.value = Date.now() + 1000
  scope.stop()
  await pass(2000)
  expect(onEnd).toHaveBeenCalledTimes(2)
})
