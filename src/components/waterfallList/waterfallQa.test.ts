import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import type { PostRecord } from '@/api/post'
import { openPage } from '../../../tests/inPage'
import { post } from '../../../tests/post'
import WaterfallQa from './WaterfallQa.vue'

test.each<[NonNullable<PostRecord['wendaStatus']>, string, string]>([
  ['pending', '等你来答', '20 01-11'],
  ['resolved', '已有答案', '20 01-11'],
  ['expired', '已过期', '20 01-11截止'],
])('a %s question reads "%s", its coins "%s"', async (wendaStatus, status, bounty) => {
  const { global } = await openPage()
  const question = {
    dataType: 'wenda',
    wendaStatusStr: '已过期',
    rewardAmount: 20,
    wendaDeadlineDtStr: '01-11',
  } as const
  const card = mount(WaterfallQa, { global, props: { data: post({ ...question, wendaStatus }) } })
  expect(card.get('.waterfall-qa-status').text()).toBe(status)
  expect(card.get('.waterfall-qa-bounty').text()).toBe(bounty.replace(' ', ''))
})
