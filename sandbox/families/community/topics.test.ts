import { expect, test } from 'vitest'
import { chatUser } from '../../chat/users'
import { DAY } from '../../clock'
import { openCommunity } from './openCommunity'

const page = { pageNum: 1, pageSize: 30 }

test('a created topic is found first by its title, and counts the posts that carry it', async () => {
  const { player, visitor } = openCommunity()
  const author = player(0)
  expect(await visitor.post('/topic/getTopicDetail', { title: '周末' })).toMatchObject({
    code: 'topic.getTopicDetail.notFound',
  })
  expect(await author.post('/topic/createTopic', { title: '周 末' })).toMatchObject({ code: 'param.error' })
  await author.post('/topic/createTopic', { title: '周末' })
  await author.post('/topic/createTopic', { title: '周末' })
  await author.post('/post/publishPost', { title: '', content: '在学C#语言#周末 ', topicList: ['周末'] })

  const { data: found } = await author.post('/topic/pageQueryTopicForSelect', { title: '周末', ...page })
  expect(found?.map(({ title }) => title)).toEqual(['周末', '周末开黑'])
  const { data: detail } = await visitor.post('/topic/getTopicDetail', { title: '周末' })
  expect(detail).toMatchObject({ isOfficial: false, bindPostNumStr: '1', pageViewStr: '1' })
})

test('invitations arrive once in the chat, are refused as a whole, and end with the question', async () => {
  const { world, people, player } = openCommunity()
  const asker = player(0)
  const gameId = [...world.games.keys()][0]!
  const postId = (await asker.post('/wenda/publishWenda', { title: '怎么过', content: '', gameId })).data!
  const candidates = async () => (await asker.get('/wenda/listQueryInvitedReplier/:postId', { postId })).data!
  const invite = (...gamerIdList: string[]) => asker.post('/wenda/invitedReplier', { postId, gamerIdList })
  const [first, second] = (await candidates()).map(({ gamerId }) => gamerId)
  const { messages } = world.chat.room(chatUser(people[0]!.gamerId), `C2C${chatUser(first!)}`)
  const before = messages.length

  await invite(first!)
  await invite(first!)
  expect(messages.slice(before)).toMatchObject([{ content: { payload: { data: expect.stringContaining(postId) } } }])
  expect(await invite(second!, people[0]!.gamerId)).toMatchObject({ code: 'wenda.notInvitable' })
  expect((await candidates()).filter(({ isInvited }) => isInvited)).toMatchObject([{ gamerId: first }])

  world.clock.advance(15 * DAY)
  expect(await candidates()).toEqual([])
  expect(await invite(second!)).toMatchObject({ code: 'wenda.closed' })
})
