import { afterEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import type { KfMessage, KfSendRequest, KfSession } from '@/api/kfSession'
import { abstractOf } from '@/components/chat/model/message'
import { http } from '@/utils/network/http'
import { serviceOrderLink } from '../list/serviceOrderLink'
import { createConversation } from './conversation'
import { withFileSize } from './sendRequest'
import { toDisplayMessage } from './toDisplayMessage'

const record = (msgTime: string, fields: Partial<KfMessage> = {}): KfMessage => ({
  sessionMsgId: msgTime,
  msgTime,
  dir: 'USER-TO-KF',
  msgType: 'TIMTextElem',
  msgBody: JSON.stringify({ Text: msgTime }),
  userInfo: { avatar: 'user.png', nickName: '阿柚' },
  kfInfo: { avatar: 'kf.png', nickName: '小满' },
  isKfRead: false,
  isUserRead: false,
  ...fields,
})

/** A conversation whose requests wait until the test answers them. */
function openConversation() {
  const pending: { path: string; input: unknown; answer(data: unknown): void; fail(): void }[] = []
  const hold = (path: string, input?: unknown) =>
    new Promise((resolve, reject) =>
      pending.push({
        path,
        input,
        answer: data => resolve({ code: 'succ', data }),
        fail: () => reject({ code: 'busy' }),
      }),
    )
  vi.spyOn(http, 'get').mockImplementation(hold as typeof http.get)
  vi.spyOn(http, 'post').mockImplementation(hold as typeof http.post)
  const conversation = effectScope().run(() => createConversation({ sessionId: 'kf1' } as KfSession, false))!
  return {
    ...conversation,
    texts: () => conversation.chat.messages.map(abstractOf),
    async request(name: string) {
      const index = () => pending.findIndex(({ path }) => path.endsWith(name))
      await vi.waitUntil(() => index() >= 0)
      return pending.splice(index(), 1)[0]!
    },
  }
}
afterEach(() => vi.restoreAllMocks())

test.each([true, false])('what the user wrote just before a send is shown, and the send once: %s', async isAckFirst => {
  const { chat, fetchNews, request, texts } = openConversation()
  const fetched = fetchNews()
  const sent = chat.send({ type: 'TIMTextElem', payload: { text: 'c' } })
  const send = await request('sendKfMessage')
  if (isAckFirst) send.answer('c')
  ;(await request('getHistoryMessages')).answer([record('a')])

  const news = await request('getLastMessages')
  expect(news.input).toMatchObject({ lastMsgDt: 'a' })
  news.answer([record('b'), record('c', { dir: 'KF-TO-USER', uid: (send.input as KfSendRequest).uid }), record('d')])
  await fetched
  send.answer('c')
  await sent
  expect(texts()).toEqual(['a', 'b', 'c', 'd'])
})

test('what was sent keeps its place around a failed message when it is fetched', async () => {
  const { chat, fetchNews, request, texts } = openConversation()
  ;(await request('getHistoryMessages')).answer([])
  const sent: KfMessage[] = []
  for (const text of ['a', 'failed', 'b']) {
    const sending = chat.send({ type: 'TIMTextElem', payload: { text } })
    const send = await request('sendKfMessage')
    if (text === 'failed') send.fail()
    else send.answer(text)
    await sending.catch(() => {})
    if (text !== 'failed') sent.push(record(text, { dir: 'KF-TO-USER', uid: (send.input as KfSendRequest).uid }))
  }
  const fetched = fetchNews()
  ;(await request('getLastMessages')).answer([...sent, record('c')])
  await fetched
  expect(texts()).toEqual(['a', 'failed', 'b', 'c'])
})

test('a notice during a fetch makes another, from the new cursor, and a failed one moves nothing', async () => {
  const { fetchNews, request, texts } = openConversation()
  ;(await request('getHistoryMessages')).answer([])
  void fetchNews()
  const first = await request('getLastMessages')
  void fetchNews()
  first.answer([record('a')])
  ;(await request('getLastMessages')).fail()
  const fetched = fetchNews()
  const last = await request('getLastMessages')
  expect(last.input).toMatchObject({ lastMsgDt: 'a' })
  last.answer([record('b')])
  await fetched
  expect(texts()).toEqual(['a', 'b'])
})

test('a withdrawal that is announced while its message is on the way is not lost, and receipts share a request', async () => {
  const { chat, fetchNews, fetchChanges, request } = openConversation()
  ;(await request('getHistoryMessages')).answer([record('a')])
  void fetchNews()
  const news = await request('getLastMessages')
  const changed = Promise.all([fetchChanges(), fetchChanges()])
  expect(http.get).toHaveBeenCalledTimes(2)
  news.answer([record('b')])
  ;(await request('getHistoryMessages')).answer([record('a'), record('b', { isRevoked: true })])
  await changed
  expect(chat.find('b')?.isRevoked).toBe(true)
})

test('older pages go on top, a reply without data can be retried, and only an empty page is the end', async () => {
  const { chat, request, texts } = openConversation()
  for (const [page, lastMsgDt] of [
    [[record('c'), record('d')], ''],
    [undefined, 'c'],
    [[record('a'), record('b')], 'c'],
    [[], 'a'],
  ] as const) {
    expect(chat.isCompleted).toBe(false)
    const loaded = chat.loadHistory()
    const history = await request('getHistoryMessages')
    expect(history.input).toMatchObject({ lastMsgDt })
    history.answer(page)
    await loaded
  }
  expect([texts(), chat.isCompleted]).toEqual([['a', 'b', 'c', 'd'], true])
})

test('a resend repeats the first request', async () => {
  const { chat, request } = openConversation()
  const picture = { URL: '/res/a.png', Width: 0, Height: 0 }
  const sent = chat.send({ type: 'TIMImageElem', payload: { ImageInfoArray: [picture] } }, withFileSize(9))
  const first = await request('sendKfMessage')
  first.fail()
  await expect(sent).rejects.toBeDefined()
  void chat.resend(chat.messages[0]!)
  expect((await request('sendKfMessage')).input).toEqual(first.input)
  expect(first.input).toMatchObject({ payload: { imgUrl: '/res/a.png', imgSize: 9, imgWidth: 'auto' } })
})

test.each<[Partial<KfMessage>, boolean, object]>([
  [{ isKfRead: true }, false, { flow: 'in', avatar: 'user.png', isPeerRead: true }],
  [{ status: 'fail' }, true, { flow: 'out', avatar: 'user.png', status: 'success' }],
  [{ dir: 'KF-TO-USER', uid: 'the id of another record' }, true, { ID: 'a' }],
  [{ dir: 'KF-TO-USER', isKfRead: true }, false, { flow: 'out', avatar: 'kf.png', isPeerRead: false }],
  [{ msgType: 'TIMFaceElem', msgBody: '{"Index":1,"Data":"yz05"}' }, false, { payload: { index: 1, data: 'yz05' } }],
  [{ msgType: 'TIMCustomElem', msgBody: '{"Data":"{}","Desc":"x"}' }, false, { payload: { description: 'x' } }],
  [{ msgBody: 'broken', payload: { text: 'own' } }, false, { payload: { text: 'own' } }],
])('the record %j, in the history view: %s', (fields, isUserHistory, shown) => {
  expect(toDisplayMessage(record('a', fields), isUserHistory)).toMatchObject(shown)
})

test.each([
  ['id=1&isSkillsrv=true', '/pagesOrder/serviceOrderDetail?id=1&isSkillsrv=true'],
  ['isSkillsrv=true&id=1', '/pagesOrder/userOrderDetail?isSkillsrv=true&id=1'],
  ['id=1', ''],
])('the order link %s', (query, url) => expect(serviceOrderLink(query)).toBe(url))
