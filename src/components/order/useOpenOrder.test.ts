import { createApp, effectScope, ref, type EffectScope } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { navigateBack, navigateTo, pageKey, topPage } from '@shell/pages'
import { useAction, type Action } from '@/composables/useAction'
import { view } from '@/utils/ui/viewUtil'
import { gate } from '../../../tests/gate'
import { inScope } from '../../../tests/inScope'
import { closeWhenOutdated } from './useOpenOrder'

vi.mock('@/utils/chat/imUtil')

let page: { scope: EffectScope; result: Action }
beforeEach(async () => {
  vi.spyOn(view, 'showToast').mockReset().mockResolvedValue()
  page = await inScope(useAction)
})

/** Opens a form for an order on the page on top. */
function openForm() {
  const order = ref('MATCH')
  const isOpen = ref(true)
  effectScope().run(() =>
    createApp({})
      .provide(pageKey, topPage()!)
      .runWithContext(() =>
        closeWhenOutdated(
          () => order.value,
          status => !isOpen.value || status === 'MATCH',
          () => (isOpen.value = false),
        ),
      ),
  )
  /** Resolves to whether the form is open, and how often its user was told why not. */
  async function state() {
    await new Promise(done => setTimeout(done))
    return [isOpen.value, vi.mocked(view.showToast).mock.calls.length]
  }
  return { order, state }
}

it('closes a form whose order has moved on, once the requests of its page are answered', async () => {
  const { order, state } = openForm()
  const { until, release } = gate()
  void page.result.run(() => until)
  order.value = 'SERVICE'
  expect(await state()).toEqual([true, 0])
  release()
  expect(await state()).toEqual([false, 1])
})

it('says so when the user is back from another page', async () => {
  const { order, state } = openForm()
  await navigateTo({ url: '/above' })
  order.value = 'SERVICE'
  expect(await state()).toEqual([true, 0])
  await navigateBack()
  expect(await state()).toEqual([false, 1])
})

it.each([
  ['page lies below', () => navigateTo({ url: '/above' })],
  ['page was left', () => navigateBack()],
  ['sheet was closed', () => page.scope.stop()],
])('waits for no payment whose %s', async (_, goOn) => {
  void page.result.run(() => new Promise(() => {}))
  await goOn()
  const { order, state } = openForm()
  order.value = 'SERVICE'
  expect(await state()).toEqual([false, 1])
})
