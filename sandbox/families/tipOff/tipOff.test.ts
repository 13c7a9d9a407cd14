import { expect, test } from 'vitest'
import type { TipOff } from '../../../src/api/tipOff'
import { openCommunity } from '../community/openCommunity'

const tipOff = (more: Partial<TipOff> = {}): TipOff => ({
  gamerId: '20001',
  tipoffGamerId: '20002',
  tipOffReasonId: '1',
  description: '骂人',
  tipoffSource: 'FW',
  sourceId: '',
  fileImgs: [],
  ...more,
})

test('a report of a post or a comment goes to its real author', async () => {
  const { world, player } = openCommunity()
  const isStrangers = ({ gamerId }: { gamerId: string }) => gamerId > '20002'
  const post = world.community.posts.find(one => isStrangers(one) && one.commentNum > 9)!
  const comment = world.comments.of(post).find(isStrangers)!
  await player(0).post('/tipOff/createTipOff', tipOff({ tipoffSource: 'DT', sourceId: post.postId }))
  await player(0).post('/tipOff/createTipOff', tipOff({ tipoffSource: 'PL', sourceId: comment.commentId }))
  expect(world.tipOffs.map(one => one.tipoffGamerId)).toEqual([post.gamerId, comment.gamerId])
})

test.each<[Partial<TipOff>, string]>([
  [{ gamerId: '20003' }, '无操作权限'],
  [{ tipoffGamerId: '20001' }, '不能举报自己'],
  [{ tipoffGamerId: null }, '用户不存在'],
  [{ tipOffReasonId: '99' }, '请填写举报原因'],
  [{ description: '  ' }, '请填写举报内容'],
  [{ tipoffSource: 'constructor' }, '不支持举报该内容'],
  [{ tipoffSource: 'DT', sourceId: '1' }, '动态不存在或已被删除'],
  [{ fileImgs: Array.from('12345', fileId => ({ fileId })) }, '最多上传4张图片'],
  [{ fileImgs: [{ fileId: 'https://example.com/a.png' }] }, '文件不存在，请重新上传'],
])('refuses %j', async (more, message) => {
  const { world, player } = openCommunity()
  expect(await player(0).post('/tipOff/createTipOff', tipOff(more))).toMatchObject({ message })
  expect(world.tipOffs).toEqual([])
})
