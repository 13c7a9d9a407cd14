import { mount } from '@vue/test-utils'
import { expect, test } from 'vitest'
import VkEditor from './VkEditor.vue'

/** An editor with this text, in which "[name]" marks a topic run. */
function editorWith(marked: string) {
  const wrapper = mount(VkEditor)
  for (const [i, piece] of marked.split(/[[\]]/).entries())
    if (i % 2) wrapper.vm.insertTopic(piece)
    else wrapper.vm.insertText(piece)
  const field = wrapper.get('textarea')
  return {
    wrapper,
    field,
    /** The field reports this value, with the cursor at "|". */
    async input(typed: string, isComposing = false) {
      field.element.value = typed.replace('|', '')
      field.element.setSelectionRange(typed.indexOf('|'), typed.indexOf('|'))
      field.element.dispatchEvent(new InputEvent('input', { isComposing }))
      await wrapper.vm.$nextTick()
    },
    runs: () => wrapper.findAll('.rich-text').map(run => run.element.textContent),
    marked: () =>
      wrapper
        .findAll('.rich-text')
        .map(({ element: { textContent, classList } }) =>
          classList.contains('is-topic') ? `[${textContent.slice(1, -1)}]` : textContent.replace('\u00a0', ' '),
        )
        .join(''),
  }
}

test.each([
  ['typing behind a topic', '[开黑]', ['#开黑 啊|'], '[开黑]啊'],
  ['a blank behind a topic', '[开黑]', ['#开黑  |'], '[开黑] '],
  ['a "#" in front of a topic', '[开黑]', ['#|#开黑 '], '#[开黑]'],
  ['typing inside a topic', '[开黑]', ['#开个|黑 '], '#开个黑 '],
  ['deleting its blank', '[开黑]好', ['#开黑|好'], '#开黑好'],
  ['deleting its "#"', '好[开黑]', ['好|开黑 '], '好开黑 '],
  ['deleting the first of two alike', '[开黑][开黑]', ['|#开黑 '], '[开黑]'],
  ['a deletion that cuts two topics', '[开黑]和[截图][摸鱼]', ['#开|图 #摸鱼 '], '#开图 [摸鱼]'],
  ['pinyin between topics', '[开黑][截图]', ["#开黑 ni'hao|#截图 ", '#开黑 你好|#截图 '], '[开黑]你好[截图]'],
  ['a longer paste over a selection', '甲乙[开黑]', ['一二三|#开黑 '], '一二三[开黑]'],
  ['a shorter paste over a topic', '[开黑]乙[截图]', ['丙|乙#截图 '], '丙乙[截图]'],
  ['pasted lines', '[开黑]', ['#开黑 a\n\nb|'], '[开黑]a\n\nb'],
])('%s', async (_, start, inputs, result) => {
  const { input, marked } = editorWith(start)
  for (const typed of inputs) await input(typed)
  expect(marked()).toBe(result)
})

test('an emoji that replaces a similar one stays in one piece', async () => {
  const { input, runs } = editorWith('[😀]')
  await input('#😁| ')
  expect(runs()).toContain('😁')
})

test.each([
  ['好#|', false, 1],
  ['好##|', false, 0],
  ['好a#|', false, 0],
  ['好#|', true, 0],
])('"%s" (composing: %s) asks for a topic %i times', async (typed, isComposing, times) => {
  const { wrapper, input } = editorWith('好')
  await input(typed, isComposing)
  expect(wrapper.emitted('topicInput') ?? []).toHaveLength(times)
})

test('insertions follow the cursor that the field had when it lost the focus', async () => {
  const { wrapper, field, input, marked } = editorWith('前后[开黑]')
  await input('前#|后#开黑 ')
  wrapper.vm.insertTopic('截图', 1)
  wrapper.vm.insertText('😀')
  await wrapper.vm.$nextTick()
  expect(marked()).toBe('前[截图]😀后[开黑]')

  field.element.setSelectionRange(10, 10)
  await field.trigger('blur')
  wrapper.vm.insertText('🎮')
  await wrapper.vm.$nextTick()
  expect(marked()).toBe('前[截图]😀后#开🎮黑 ')
})
