import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { latest } from './latest'

function calls() {
  const made: { succeed: (value: string) => void; fail: () => void; abort: ReturnType<typeof vi.fn> }[] = []
  const request = () => {
    const abort = vi.fn()
    let call!: (typeof made)[number]
    const promise = new Promise<string>((resolve, reject) => {
      call = { succeed: resolve, fail: () => reject(new Error()), abort }
    })
    made.push(call)
    return Object.assign(promise, { questInstance: { abort } })
  }
  return { made, request }
}

it('resolves only the newest call, whichever finishes first, and aborts the older request', async () => {
  const { made, request } = calls()
  const seen: string[] = []
  const price = latest(request)
  price().then(
    value => seen.push(value),
    () => seen.push('failed'),
  )
  price().then(value => seen.push(value))
  made[1]!.succeed('new')
  made[0]!.fail()
  await flushPromises()
  expect(seen).toEqual(['new'])
  expect(made[0]!.abort).toHaveBeenCalledOnce()
  price.drop()
  expect(made[1]!.abort).not.toHaveBeenCalled()
})

it('is cancelled with the component that created it', async () => {
  const { made, request } = calls()
  const scope = effectScope()
  const seen = vi.fn()
  scope.run(() => latest(request))!().then(seen)
  scope.stop()
  made[0]!.succeed('late')
  await flushPromises()
  expect(seen).not.toHaveBeenCalled()
  expect(made[0]!.abort).toHaveBeenCalled()
})
