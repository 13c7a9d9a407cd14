import type { PhrasesApi } from '../../../src/api/phrases'
import type { Input } from '../../input'
import { Refusal } from '../../reply'
import { serve } from '../../routes'

const MAX_LENGTH = 200
const MOST = 20

function readContent(input: Input<{ content: string }>) {
  const content = input.must('content', '请输入短语内容')
  if (content.length > MAX_LENGTH) throw new Refusal('param.error', `短语不能超过${MAX_LENGTH}个字`)
  return content
}

export default serve<PhrasesApi>(({ world: { phrases } }) => {
  function find(gamerId: string, id: string) {
    const phrase = phrases.of(gamerId).find(({ phrasesId }) => phrasesId === id)
    if (!phrase) throw new Refusal('phrases.not_found', '该短语不存在')
    return phrase
  }

  function takeOut(gamerId: string, id: string) {
    const list = phrases.of(gamerId)
    return list.splice(list.indexOf(find(gamerId, id)), 1)
  }

  return {
    'GET /phrases/getGamerCommonPhrases': ({ me }) => phrases.of(me.gamerId),
    'POST /phrases/createGamerCommonPhrases': ({ me, input }) => {
      const list = phrases.of(me.gamerId)
      if (list.length >= MOST) throw new Refusal('phrases.full', `最多添加${MOST}条常用短语`)
      list.push(phrases.create(readContent(input)))
    },
    'POST /phrases/updateGamerCommonPhrases': ({ me, input }) => {
      find(me.gamerId, input.must('phraseId')).content = readContent(input)
    },
    'POST /phrases/setCommonPhrasesTop/:phrasesId': ({ me, input }) => {
      phrases.of(me.gamerId).unshift(...takeOut(me.gamerId, input.must('phrasesId')))
    },
    'POST /phrases/removeGamerCommonPhrases/:phrasesId': ({ me, input }) => {
      takeOut(me.gamerId, input.must('phrasesId'))
    },
  }
})
