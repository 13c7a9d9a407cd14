import { existsSync } from 'node:fs'
import { expect, test } from 'vitest'
import { keysToNames, namesToKeys, splitEmoji } from './emojiNames'
import { faceGroups, faceOf } from './faces'

test.each([
  ['好[微笑][微笑]', '好[TUIEmoji_Smile][TUIEmoji_Smile]'],
  ['[恶魔][恶魔怒]', '[TUIEmoji_Daemon][TUIEmoji_Rage]'],
  ['[[666]]', '[[TUIEmoji_666]]'],
  ['[公告] [赞', '[公告] [赞'],
])('%s travels as %s, and back', (typed, sent) => {
  expect(namesToKeys(typed)).toBe(sent)
  expect(keysToNames(sent)).toBe(typed)
})

test('only known keys are rendered as emoji', () => {
  expect(splitEmoji('a[TUIEmoji_Smile][TUIEmoji_New][微笑]')).toMatchObject([
    'a',
    { name: '[微笑]' },
    '[TUIEmoji_New]',
    '[微笑]',
  ])
})

test('a wall of emoji ends as text, which costs a phone nothing', () => {
  const parts = splitEmoji('[TUIEmoji_Smile]'.repeat(900))
  expect(parts).toHaveLength(501)
  expect(parts.at(-1)).toBe('[微笑]'.repeat(400))
})

test('every face has its picture, and a message can name no other', () => {
  expect(faceGroups.flatMap(({ list }) => list).filter(({ url }) => !existsSync(`public${url}`))).toEqual([])
  expect(faceOf({ index: 2, data: 'ys05' })?.url).toBe('/static/emoji/ys05@2x.png')
  expect(faceOf({ index: 2, data: '../logo' })).toBeUndefined()
  expect(faceOf({ index: 9, data: 'ys05' })).toBeUndefined()
})
