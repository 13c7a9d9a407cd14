/*
 * Follows a consultation from both ends: the user writes through the chat handlers, the agent
 * through the session routes. The shared helper opens a sandbox with a seeded session and
 * remembers its last serial, so tests can ask for just what was added since. Many tests check this
 * news after a refusal, to show that nothing was stored or marked as read. The last test covers
 * what happens by itself while the agent is away.
 */
import { expect, test } from 'vitest'
import type { MessageContent } from '../../src/api/chat'
import type { KfMessage, KfSendRequest } from '../../src/api/kfSession'
import { createHandlers } from '../chat/handlers'
import { BUTLER_ID, chatUser, HELP } from '../chat/users'
import { SECOND } from '../clock'
import { AGENT_ID } from '../kf/seed'
import { openSandbox } from '../openSandbox'

const [USER_ID, sessionId] = ['20001', 'kf1001']
const PROXY = chatUser(BUTLER_ID)
/**
 * The blanks around the text are deliberate: they have to arrive unchanged.
 */
const hello: KfSendRequest = { sessionId, uid: 'a', type: 'TIMTextElem', payload: { text: ' 在的 ' } }
const picture = (imgUrl: string) =>
  ({ type: 'TIMImageElem', payload: { imgUrl, imgSize: 1, imgWidth: 'auto', imgHeight: 'auto' } }) as const
const bodies = (messages: KfMessage[] = []) => messages.map(({ msgBody }) => msgBody)

function openSession() {
  const sandbox = openSandbox()
  const { chat, kf } = sandbox.world
  const handlers = createHandlers(chat)
  // Its send and close do nothing, so the tests read what the user sees from the message list.
  const device = { id: 'phone', userID: chatUser(USER_ID), login: '', seq: 0, send() {}, close() {} }
  // Taken before the test does anything, so seeded entries do not show up in the news. The session
  // needs at least one entry for this.
  const lastMsgDt = String(kf.sessions.get(sessionId)!.entries.at(-1)!.serial)
  return {
    ...sandbox,
    handlers,
    device,
    // The text doubles as the message's ID, so a test can revoke a message or find it again by
    // what was written.
    write: (text: string) =>
      handlers.sendMessage(device, {
        ID: text,
        to: PROXY,
        conversationType: 'C2C',
        type: 'TIMTextElem',
        payload: { text },
        needReadReceipt: true,
        cloudCustomData: '',
      }),
    // The user's conversation is with the proxy account, not with the agent.
    userChat: () => handlers.getMessageList(device, `C2C${PROXY}`).messageList,
    news: async () => (await sandbox.as(AGENT_ID).get('/kf/kfside/getLastMessages', { sessionId, lastMsgDt })).data,
  }
}

test('the user writes in the chat and the agent in the session, and each sees what the other has read', async () => {
  const { as, world, handlers, device, write, userChat, news } = openSession()
  const agent = as(AGENT_ID)
  write('在吗')
  // The agent hears of the message in the room with the help account, and the notice carries the
  // session's id.
  const notice = world.chat.room(chatUser(AGENT_ID), `C2C${HELP}`).messages.at(-1)
  expect(notice?.cloudCustomData).toContain(sessionId)
  expect((await agent.get('/kf/kfside/getSessionInfo', { sessionId })).data).toMatchObject({ msgCount: 1 })
  expect(userChat().at(-1)?.isPeerRead).toBe(false)

  await agent.get('/kf/kfside/readAll', { sessionId })
  const first = await agent.post('/kf/kfside/sendKfMessage', hello)
  // The same uid must give the same answer and store nothing new. A duplicate would show in the
  // last two messages and in the news below.
  expect(await agent.post('/kf/kfside/sendKfMessage', hello)).toEqual(first)
  expect(userChat().slice(-2)).toMatchObject([{ isPeerRead: true }, { from: PROXY, payload: { text: ' 在的 ' } }])
  // The serial returned by sending is the msgTime of the stored message, which is what makes it
  // usable as a cursor.
  expect(await news()).toMatchObject([{ isKfRead: true }, { uid: 'a', msgTime: first.data, isUserRead: false }])

  handlers.setMessageRead(device, `C2C${PROXY}`)
  handlers.revokeMessage(device, '在吗')
  // A revoked message keeps its place in the session, with its text emptied.
  expect(await news()).toMatchObject([{ isRevoked: true, msgBody: '{"Text":""}' }, { isUserRead: true }])
})

// Both forms have to end up as the same key, with everything up to "/res/" cut off.
test.each(['/res/default/a.png', 'https://app.example/res/default/a.png'])(
  "the agent's picture %s can be forwarded",
  async address => {
    const { as, handlers, device, userChat } = openSession()
    await as(AGENT_ID).post('/kf/kfside/sendKfMessage', { ...hello, ...picture(address) })
    const { type, payload } = userChat().at(-1)!
    const content = { type, payload } as MessageContent
    const friend = {
      to: chatUser('20002'),
      conversationType: 'C2C',
      needReadReceipt: false,
      cloudCustomData: '',
    } as const
    // Sends the received content on to a friend as it is, so the chat must accept it from an
    // ordinary user.
    expect(handlers.sendMessage(device, { ...content, ...friend, ID: 'b' })).toMatchObject(content)
  },
)

test('the pages of a history hold every message once', async () => {
  const { as, world } = openSandbox()
  // This history has to hold 21 to 40 entries: two pages cover it and a third is empty.
  const { sessionId, entries } = world.kf.where(({ gamerId }) => gamerId === '20021')[0]!
  const page = async (lastMsgDt = '') =>
    (await as('20021').post('/kf/userside/getKfSessionMessagess', { sessionId, lastMsgDt })).data ?? []
  const newest = await page()
  // The oldest message of one page is the cursor for the next.
  const older = await page(newest[0]?.msgTime)
  // Compares the order as well, so a repeated, missing or misplaced message fails.
  expect([...older, ...newest].map(({ sessionMsgId }) => +sessionMsgId)).toEqual(entries.map(({ serial }) => serial))
  expect(await page(older[0]?.msgTime)).toEqual([])
})

// Each row changes a message that the agent could otherwise send. The first two change only the
// sender, and the picture without an address keeps the text's payload, which has no imgUrl.
test.each<[string, string, Partial<KfSendRequest>]>([
  ['the user', USER_ID, {}],
  ['another butler', '20032', {}],
  ['an empty text', AGENT_ID, { payload: { text: '' } }],
  ['a picture without an address', AGENT_ID, { type: 'TIMImageElem' }],
  ['a picture of another server', AGENT_ID, picture('https://evil.example/a.png')],
  ['a face of another group', AGENT_ID, { type: 'TIMFaceElem', payload: { index: 2, data: 'yz05' } }],
  ['no id', AGENT_ID, { uid: '' }],
])('a message is refused for %s', async (_, gamerId, change) => {
  const { as, news } = openSession()
  expect((await as(gamerId).post('/kf/kfside/sendKfMessage', { ...hello, ...change })).code).not.toBe('succ')
  expect(await news()).toEqual([])
})

test.each(['getSessionInfo', 'getHistoryMessages', 'getLastMessages', 'readAll'] as const)(
  "%s is for the session's own butler alone",
  async name => {
    const { as, write, news } = openSession()
    // Without an unread message, a readAll that went through for the wrong gamer would leave no
    // trace.
    write('在吗')
    for (const gamerId of [USER_ID, '20032'])
      expect(await as(gamerId).get(`/kf/kfside/${name}`, { sessionId, lastMsgDt: '' })).toMatchObject({
        message: '会话不存在',
      })
    // Fetching the news does not mark anything as read either, or this would be true.
    expect(await news()).toMatchObject([{ isKfRead: false }])
  },
)

test('only its user ends a session, which then takes no more of their words and no invitation', async () => {
  const { as, write, news } = openSession()
  // Looks at the butler's account as the user sees it: the session's id is there only while the
  // session is open.
  const info = async () => (await as(USER_ID).get('/gamer/getImSessionGamerInfo', { gamerId: BUTLER_ID })).data

  expect((await as('20002').post('/kf/userside/userStopSession/:sessionId', { sessionId })).code).not.toBe('succ')
  expect((await as('20002').get('/kf/userside/getSessionInfo', { sessionId })).code).not.toBe('succ')
  // The refused attempts of the other gamer have not ended the session.
  expect(await info()).toMatchObject({ kfSessionId: sessionId })
  await as(USER_ID).post('/kf/userside/userStopSession/:sessionId', { sessionId })
  expect(await info()).toMatchObject({ accountType: 'kfproxy_for_user' })
  expect(await info()).not.toHaveProperty('kfSessionId')

  write('还在吗')
  await as(AGENT_ID).post('/kf/kfside/inviteRating?sessionId=:sessionId', { sessionId })
  // The list has to match exactly: the closing notice is the only new entry, so neither the later
  // words nor the invitation got in.
  expect(bodies(await news())).toEqual([expect.stringContaining('本次服务已结束')])
})

test.each([
  [false, 'kf_invite_rating'],
  [true, '谢谢'],
])('with the agent logged in: %s, the chat ends with %s', (isLoggedIn, last) => {
  const { as, autoplay, world, write, userChat } = openSession()
  // Calling this is enough to log the agent in; the client it returns is not needed.
  if (isLoggedIn) as(AGENT_ID)
  autoplay.start()
  const { ID } = write('谢谢')
  world.clock.advance(5 * SECOND)
  autoplay.tick()
  autoplay.tick()
  autoplay.stop()
  // Starts at the user's own message, so a length of 1 means that nobody answered and 3 that two
  // messages followed, the last one inviting a rating.
  const after = userChat().slice(userChat().findIndex(message => message.ID === ID))
  expect(after).toHaveLength(isLoggedIn ? 1 : 3)
  expect(JSON.stringify(after.at(-1)?.payload)).toContain(last)
})
