// @vitest-environment jsdom
// The cleaner needs a document that behaves like a browser's.
import { flushPromises, mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { openPage } from '../../../tests/inPage'
import { post } from '../../../tests/post'
import PostItemBody from './PostItemBody.vue'

vi.mock('@/utils/chat/imUtil')

it('renders only highlight tags in a search result, and plain text elsewhere', async () => {
  const { global } = await openPage()
  const data = post({
    title: '<em>标题</em>',
    topicList: ['<b>组</b>队'],
    summary: '<em onclick="x()">辅助</em><img src=x onerror=x()><a href="https://a.test">链接</a> #<b>组</b>队 ',
  })
  const found = mount(PostItemBody, { props: { data, isSearch: true }, global })
  const plain = mount(PostItemBody, { props: { data }, global })
  await vi.dynamicImportSettled()
  await flushPromises()
  expect(found.findAll('.found-text').map(({ element }) => element.innerHTML)).toEqual([
    '<em>标题</em>',
    '<em>辅助</em>链接 ',
    '#<b>组</b>队 ',
  ])
  expect(found.get('.post-topic').text()).toBe('#组队')
  expect([plain.get('h3').text(), plain.get('.post-topic').text()]).toEqual(['<em>标题</em>', '#<b>组</b>队'])
})
