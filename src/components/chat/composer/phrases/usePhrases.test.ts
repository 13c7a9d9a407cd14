import { flushPromises } from '@vue/test-utils'
import { expect, test, vi } from 'vitest'
import { inScope } from '../../../../../tests/inScope'
import { http } from '@/utils/network/http'
import { usePhrases } from './usePhrases'

const [first, second] = [
  { phrasesId: '1', content: 'a' },
  { phrasesId: '2', content: 'b' },
]
const success = { code: 'succ', message: '' }

async function openPhrases() {
  vi.spyOn(http, 'get')
    .mockResolvedValue(success)
    .mockResolvedValueOnce({ ...success, data: [first, second] })
  const { result } = await inScope(() => usePhrases(() => true))
  await flushPromises()
  return result
}

test('a response without data keeps the list', async () => {
  const { list } = await openPhrases()
  await list.refresh()
  expect(list.data).toEqual([first, second])
})

test.each<[string, (phrases: ReturnType<typeof usePhrases>) => void, string[]]>([
  ['a deletion', phrases => phrases.remove(second), ['a']],
  ['an edit', phrases => phrases.edit('2', 'c', () => {}), ['c', 'a']],
])('a slow pin does not undo %s', async (_case, change, contents) => {
  const phrases = await openPhrases()
  let finishPin = () => {}
  vi.spyOn(http, 'post')
    .mockResolvedValue(success)
    .mockReturnValueOnce(new Promise(resolve => (finishPin = () => resolve(success))))
  phrases.pin(second)
  change(phrases)
  await flushPromises()
  finishPin()
  await flushPromises()
  expect(phrases.list.data?.map(({ content }) => content)).toEqual(contents)
})
