import { expect, it, vi } from 'vitest'
import { objectKey } from '@/utils/media/objectKey'
import { http } from './http'
import { postOnce } from './postOnce'

const LOST = { code: 'server_no_response' }

interface Request {
  id?: number
  resolve: (answer: string) => void
  reject: (error: object) => void
}

/** The requests that were sent, to be answered by hand. */
function openLine() {
  const sent: Request[] = []
  const post = (_: string, { requestId: id }: { requestId?: number }) =>
    new Promise((resolve, reject) => sent.push({ id, resolve, reject }))
  vi.spyOn(http, 'post').mockImplementation(post as unknown as typeof http.post)
  return sent
}

it('repeats the id until an answer has come, which then serves every try', async () => {
  const sent = openLine()
  const say = (content: string) => postOnce('/phrases/createGamerCommonPhrases', { content })
  const [slow, again, other] = [say('hello'), say('hello'), say('bye')]
  expect(sent[1]!.id).toBe(sent[0]!.id)
  expect(sent[2]!.id).not.toBe(sent[0]!.id)

  sent[0]!.resolve('done')
  expect(await slow).toBe('done')
  sent[1]!.reject(LOST)
  expect(await again).toBe('done')

  void say('hello')
  expect(sent[3]!.id).not.toBe(sent[0]!.id)

  sent[2]!.reject({ code: 'param.error' })
  await expect(other).rejects.toMatchObject({ code: 'param.error' })
  void say('bye')
  expect(sent[4]!.id).not.toBe(sent[2]!.id)
})

it('keeps the id of a first try that may still arrive, whatever is refused and uploaded again meanwhile', async () => {
  const sent = openLine()
  const answer = (bytes: number) => {
    const commentImg = objectKey('img/', 'a.png', { width: 192, height: 192 }, bytes)
    return postOnce('/postComment/comment', { postId: '1', type: 'C', content: '看图', commentImg })
  }
  void answer(5000)
  const refused = answer(5000)
  sent[1]!.reject({ code: 'busy' })
  await expect(refused).rejects.toMatchObject({ code: 'busy' })
  void answer(5000)
  void answer(5001)
  const [first, ...others] = sent.map(({ id }) => id)
  expect(others.map(id => id === first)).toEqual([true, true, false])
})

it('keeps the id after a refusal if another try was lost, and after a fault of the server', async () => {
  const sent = openLine()
  const say = (content: string) => postOnce('/phrases/createGamerCommonPhrases', { content })
  const tries = [say('both'), say('both')]
  sent[0]!.reject({ code: 'vcoin.notEnough' })
  await expect(tries[0]).rejects.toBeDefined()
  sent[1]!.reject(LOST)
  await expect(tries[1]).rejects.toBe(LOST)
  void say('both')

  const failed = say('fault')
  sent[3]!.reject({ code: 'error' })
  await expect(failed).rejects.toBeDefined()
  void say('fault')
  expect([sent[2]!.id, sent[4]!.id]).toEqual([sent[0]!.id, sent[3]!.id])
})

it.each([
  ['a payment', true, { pays: true }],
  ['what costs nothing', false, {}],
])('%s without an answer counts as the same an hour later: %s', (_what, isSame, options) => {
  const sent = openLine()
  const give = () => postOnce('/post/bounty/createBounty', { postId: '1', amount: 6 }, options)
  void give()
  vi.setSystemTime(Date.now() + 3_600_000)
  void give()
  vi.useRealTimers()
  expect(sent[0]!.id === sent[1]!.id).toBe(isSame)
})

it('takes a draft for the same after each change, and also what it said first', () => {
  const sent = openLine()
  const publish = (content: string, draft: string) =>
    void postOnce('/phrases/createGamerCommonPhrases', { content }, { draft })
  publish('first', 'draft 1')
  publish('changed', 'draft 1')
  publish('first', 'draft 2')
  expect(new Set(sent.map(({ id }) => id)).size).toBe(1)
})
