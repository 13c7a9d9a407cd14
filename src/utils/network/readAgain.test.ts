import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { NetworkFailure } from '@shell/network'
import { latest } from './latest'
import { readAgain } from './readAgain'

const read = vi.fn<() => Promise<string>>()
const newest = latest(read)

beforeEach(() => void vi.useFakeTimers())
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
  read.mockReset()
})

const offline = () => void vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)

it.each<[string, number, NetworkFailure['reason'], () => Promise<unknown>, (() => void)?]>([
  ['that the line has lost', 3, 'offline', newest],
  ['that is part of another', 3, 'offline', () => readAgain(newest)],
  ['that took too long', 1, 'timeout', newest],
  ['of a phone without a line', 1, 'offline', newest, offline],
  ['that nobody waits for', 1, 'offline', newest, newest.drop],
])('what reads is sent again: %s, %i times', async (_, times, reason, call, meanwhile = () => {}) => {
  read.mockImplementation(async () => {
    throw { code: 'device_no_network', error: new NetworkFailure(reason, reason === 'offline' && new TypeError()) }
  })
  const seen = vi.fn()
  call().catch(seen)
  meanwhile()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(read).toHaveBeenCalledTimes(times)
  expect(seen).toHaveBeenCalledTimes(meanwhile === newest.drop ? 0 : 1)
})

it('an answer ends it', async () => {
  read.mockRejectedValueOnce(new NetworkFailure('offline', new TypeError())).mockResolvedValueOnce('here')
  const answer = newest()
  await vi.advanceTimersByTimeAsync(1000)
  expect(await answer).toBe('here')
})
