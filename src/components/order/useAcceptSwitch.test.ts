import { afterEach, expect, test, vi } from 'vitest'
import { http } from '@/utils/network/http'
import { DOUBLE_TAP } from '@/utils/ui/doubleTap'
import { inScope } from '../../../tests/inScope'
import { useAcceptSwitch } from './useAcceptSwitch'

afterEach(() => void vi.useRealTimers())

test('a double tap does not undo a switch, and does not hold up the other one', async () => {
  vi.spyOn(http, 'post').mockResolvedValue({ code: 'succ' } as never)
  const switches: string[] = []
  const { result: taking } = await inScope(() =>
    useAcceptSwitch((kind, isOn) => switches.push(`${kind} ${isOn ? 'on' : 'off'}`)),
  )
  vi.useFakeTimers()
  for (const tap of [() => taking.start('c2c'), () => taking.stop('c2c'), () => taking.start('b2c')]) {
    tap()
    await vi.advanceTimersByTimeAsync(100)
  }
  await vi.advanceTimersByTimeAsync(DOUBLE_TAP)
  taking.stop('b2c')
  await vi.advanceTimersByTimeAsync(0)
  expect(switches).toEqual(['c2c on', 'b2c on', 'b2c off'])
})
