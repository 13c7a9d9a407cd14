// @vitest-environment node
import { expect, test } from 'vitest'
import { openSandbox } from '../../openSandbox'
import { FIRST, SELLER } from '../../world/accounts'

test("a gamer's phrases are their own, and a refused change leaves them as they were", async () => {
  const { player, caller } = openSandbox({ posts: 0 })
  const [seller, other] = [player(SELLER), player(FIRST)]
  const list = async () => (await seller.get('/phrases/getGamerCommonPhrases')).data!
  const before = await list()
  const { phrasesId } = before[1]!

  const refusals = await Promise.all([
    caller().get('/phrases/getGamerCommonPhrases'),
    other.post('/phrases/setCommonPhrasesTop/:phrasesId', { phrasesId }),
    other.post('/phrases/removeGamerCommonPhrases/:phrasesId', { phrasesId }),
    other.post('/phrases/updateGamerCommonPhrases', { phraseId: phrasesId, content: '改' }),
    seller.post('/phrases/updateGamerCommonPhrases', { phraseId: phrasesId, content: ' ' }),
    seller.post('/phrases/createGamerCommonPhrases', { content: '长'.repeat(201) }),
  ])
  expect(refusals.map(({ code }) => code)).toEqual([
    'invalidticket',
    ...Array<string>(3).fill('phrases.not_found'),
    ...Array<string>(2).fill('param.error'),
  ])
  expect(await list()).toEqual(before)

  await seller.post('/phrases/setCommonPhrasesTop/:phrasesId', { phrasesId })
  await seller.post('/phrases/updateGamerCommonPhrases', { phraseId: phrasesId, content: '改' })
  await seller.post('/phrases/removeGamerCommonPhrases/:phrasesId', { phrasesId: before[0]!.phrasesId })
  await seller.post('/phrases/createGamerCommonPhrases', { content: '新' })
  expect(await list()).toMatchObject([{ phrasesId, content: '改' }, ...before.slice(2), { content: '新' }])
})
