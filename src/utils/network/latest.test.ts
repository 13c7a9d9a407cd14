import { flushPromises } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { effectScope } from 'vue'
import { latest } from './latest'

function calls() {
  const made: { answer: (value: string) => void; fail: () => void; abort: ReturnType<typeof vi.fn> }[] = []
  const ask = () => {
    const abort = vi.fn()
    let call!: (typeof made)[number]
    const promise = new Promise<string>((resolve, reject) => {
      call = { answer: resolve, fail: () => reject(new Error()), abort }
    })
    made.push(call)
    return Object.assign(promise, { questInstance: { abort } })
  }
  return { made, ask }
}

it('hands on the newest answer only, whichever comes first, and aborts the older request', async () => {
  const { made, ask } = calls()
  const seen: string[] = []
  const price = latest(ask)
  price().then(
    value => seen.push(value),
    () => seen.push('failed'),
  )
  price().then(value => seen.push(value))
  made[1]!.answer('new')
  made[0]!.fail()
  await flushPromises()
  expect(seen).toEqual(['new'])
  expect(made[0]!.abort).toHaveBeenCalledOnce()
  price.drop()
  expect(made[1]!.abort).not.toHaveBeenCalled()
})

it('ends with the component that made it', async () => {
  const { made, ask } = calls()
  const scope = effectScope()
  const seen = vi.fn()
  scope.run(() => latest(ask))!().then(seen)
  scope.stop()
  made[0]!.answer('late')
  await flushPromises()
  expect(seen).not.toHaveBeenCalled()
  expect(made[0]!.abort).toHaveBeenCalled()
})
