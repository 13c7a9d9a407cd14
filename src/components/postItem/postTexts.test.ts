import { describe, expect, it } from 'vitest'
import type { PostRecord } from '@/api/post'
import { post } from '../../../tests/post'
import { redPacketLabel, shareDataOf, textRuns } from './postTexts'

/** Topics in brackets. */
const render = (summary: string | undefined, ...topicList: string[]) =>
  textRuns({ summary, topicList }).map(({ text, isTopic }) => (isTopic ? `[${text}]` : text))

it.each<[string, string | undefined, string[], string[]]>([
  ['blanks and lines shrink', '  \n\n一\r\n\n   二\t 三 ', [], ['一\n 二 三 ']],
  ['a topic ends with its blank', '来 #组队  吧 #组队', ['组队'], ['来 ', '[#组队 ]', '吧 #组队']],
  ["only the post's own topics", '#开黑 #组队 ', ['组队'], ['#开黑 ', '[#组队 ]']],
  [
    'names are literal',
    '#c++ (入门) [a-z]|$& #a|b ',
    ['c++ (入门)', 'a|b'],
    ['[#c++ (入门) ]', '[a-z]|$& ', '[#a|b ]'],
  ],
  ['the same name twice', '#a #a ', ['a', 'a'], ['[#a ]', '[#a ]']],
  ['nothing', undefined, ['a'], []],
])('text runs: %s', (_, summary, topics, runs) => expect(render(summary, ...topics)).toEqual(runs))

it.each([
  ['expires', 'DZ', '红包已过期'],
  ['all_received', 'DZ', '红包已领完'],
  ['received', 'PL', '红包已领取'],
  ['wait_receive', 'PL', '评论动态即可领取'],
  ['wait_receive', 'DZ', '点赞动态即可领取'],
  ['wait_receive', undefined, '动态即可领取'],
] as const)('a red packet that is %s by %s', (status, receiveType, label) =>
  expect(redPacketLabel({ status, receiveType })).toBe(label),
)

describe('share data', () => {
  const gameInfo = { gameId: '3', name: '山海行纪', logo: 'logo.png' }
  it.each<[Partial<PostRecord>, string, string]>([
    [{ coverImg: 'cover.png', gameInfo }, '初雪发布了一个动态', 'cover.png'],
    [{}, '初雪发布了一个动态', ''],
    [{ dataType: 'wenda', coverImg: 'cover.png', gameInfo }, '初雪发布了一个问答', 'logo.png'],
    [{ dataType: 'game_comment', gameInfo }, '初雪对山海行纪发表的点评', 'logo.png'],
    [{ dataType: 'game_comment' }, '初雪对发表的点评', ''],
  ])('%o', (fields, title, imageUrl) =>
    expect(shareDataOf(post({ postId: 'a&b', summary: '正文', ...fields }))).toEqual({
      title,
      imageUrl,
      summary: '正文',
      href: '/pagesPost/postDetail?postId=a%26b',
    }),
  )
})
