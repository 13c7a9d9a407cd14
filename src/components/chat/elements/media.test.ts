import { expect, test } from 'vitest'
import { chatMessage } from '../../../../tests/chatMessage'
import type { ChatMessage } from '@/api/chat'
import type { MessageOf } from '../model/message'
import { albumOf, fileAddress, mediaSize } from './media'

test.each([
  [1600, 900, 400, 225],
  [600, 2400, 140, 400],
  [0, 0, 400, 400],
  [-1, Number.NaN, 400, 400],
  [Infinity, Infinity, 400, 400],
])('a picture of %d by %d takes %d by %d', (givenWidth, givenHeight, width, height) => {
  expect(mediaSize(givenWidth, givenHeight)).toEqual({ width, height })
})

const picture = (
  urls: string[],
  fields?: Partial<Pick<ChatMessage, 'isRevoked' | 'hasRiskContent'>>,
): MessageOf<'TIMImageElem'> => ({
  ...chatMessage(fields),
  type: 'TIMImageElem',
  payload: { ImageInfoArray: urls.map(URL => ({ URL, Width: 1, Height: 1 })) },
})

test('the preview pages through the pictures that may be seen, from the tapped one', () => {
  const tapped = picture(['small', 'last'])
  const others = [
    picture(['a', 'b', 'third', 'd']),
    picture(['withdrawn'], { isRevoked: true }),
    picture(['risky'], { hasRiskContent: true }),
    picture([]),
    chatMessage(),
  ]
  expect(albumOf(tapped, [...others, tapped])).toEqual({ urls: ['third', 'last'], current: 1 })
  expect(albumOf(tapped, others)).toEqual({ urls: ['last'], current: 0 })
})

test.each(['data:text/html,<script>', 'file:///etc/passwd', 'httpx:run', 'http://', ''])('no file is at "%s"', url => {
  expect(fileAddress(url)).toBe('')
})
