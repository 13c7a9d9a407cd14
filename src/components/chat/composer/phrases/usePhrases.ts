import type { Phrase } from '@/api/phrases'
import { useAction } from '@/composables/useAction'
import { useResource } from '@/composables/useResource'
import { http } from '@/utils/network/http'

/** The user's fast phrases, requested at each opening. The `done` callbacks run after a success only. */
export function usePhrases(isOpen: () => boolean) {
  const list = useResource(() => http.get('/phrases/getGamerCommonPhrases'), { enabled: isOpen })
  const action = useAction()
  const without = (id: string) => (list.data ?? []).filter(({ phrasesId }) => phrasesId !== id)

  function change(key: string, request: () => Promise<unknown>, apply: () => void, done?: () => void) {
    void action.run(
      request,
      () => {
        apply()
        done?.()
      },
      { key },
    )
  }

  return {
    list,
    pin: (phrase: Phrase) =>
      change(
        `pin:${phrase.phrasesId}`,
        () => http.post('/phrases/setCommonPhrasesTop/:phrasesId', { phrasesId: phrase.phrasesId }),
        () => (list.data = [phrase, ...without(phrase.phrasesId)]),
      ),
    remove: ({ phrasesId }: Phrase, done: () => void) =>
      change(
        `remove:${phrasesId}`,
        () => http.post('/phrases/removeGamerCommonPhrases/:phrasesId', { phrasesId }),
        () => (list.data = without(phrasesId)),
        done,
      ),
    edit: (phraseId: string, content: string, done: () => void) =>
      change(
        `edit:${phraseId}`,
        () => http.post('/phrases/updateGamerCommonPhrases', { content, phraseId }),
        () => (list.data = list.data?.map(one => (one.phrasesId === phraseId ? { ...one, content } : one))),
        done,
      ),
    add: (content: string, done: () => void) =>
      change('add', () => http.post('/phrases/createGamerCommonPhrases', { content }), list.refresh, done),
  }
}
