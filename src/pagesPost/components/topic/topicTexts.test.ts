import { expect, test } from 'vitest'
import { isNewTopic, truncateText } from './topicTexts'

test.each([
  ['周末', true],
  ['S12赛季', true],
  ['字'.repeat(15), true],
  ['字'.repeat(16), false],
  ['周末开黑', false],
  ['周末 开黑', false],
  ['#周末', false],
  ['周末😀', false],
  ['', false],
])('"%s" is offered as a new topic: %s', (title, offered) =>
  expect(isNewTopic(title, [{ title: '周末开黑' }])).toBe(offered),
)

test.each([
  ['一二三四五六七八九十', '一二三四五六七八九十'],
  ['一二三四五六七八九十百', '一二三四五六...'],
  // Each line wastes half a character, so this needs three although its total width is that of two.
  ['a一二三四五b六七八九', 'a一二三四五b...'],
  ['😀'.repeat(11), `${'😀'.repeat(6)}...`],
])('two lines of "%s"', (text, shown) => {
  const width = (piece: string) => Array.from(piece).reduce((sum, one) => sum + (one < '\x80' ? 1 : 2), 0)
  expect(truncateText(text, 10, width, '展开')).toBe(shown)
})
