import { expect, it } from 'vitest'
import { isComplete, toAnswer, toSubmitted } from './answers'

const stored = toAnswer({ name: '截图', type: 'img', value: 'a/1.png,b.jpg' })
const withImage = (image: object) => ({ ...stored, images: [...stored.images, { name: 'c.png', url: '', ...image }] })

it.each([
  ['stored pictures', stored, true],
  ['no picture', toAnswer({ name: '截图', type: 'img', value: '' }), false],
  ['a picture that waits for its upload', withImage({ url: 'blob:c' }), false],
  ['a failed upload', withImage({ errMsg: '上传失败' }), false],
  ['a blank text', toAnswer({ name: '昵称', type: 'text', value: ' ' }), false],
  ['an item without an input', toAnswer({ name: '说明', type: 'label' }), true],
])('%s', (_, answer, complete) => {
  expect(isComplete(answer)).toBe(complete)
})

it('sends stored pictures back unchanged', () => {
  expect(toSubmitted(stored)).toEqual({ name: '截图', value: 'a/1.png,b.jpg' })
})
