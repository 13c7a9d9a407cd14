import { mount } from '@vue/test-utils'
import { expect, onTestFinished, test } from 'vitest'
import { runHooks } from '@shell/pages'
import { tabUrls } from '@/config/constants'
import { mixConfig } from '@/mixins/basics'
import { openPage, openUrls, settled } from '../../../tests/inPage'
import task from './task.vue'

test('an edition without tabs has no hall: it leads to the game', async () => {
  mixConfig.disableTabbar = true
  onTestFinished(() => void (mixConfig.disableTabbar = false))
  const { global, page } = await openPage('/pages/task/task')
  mount(task, { global })
  runHooks(page, 'show')
  await settled()
  expect(openUrls()).toEqual([tabUrls.game])
})
