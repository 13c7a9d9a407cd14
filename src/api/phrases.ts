/** A sentence that a gamer keeps, to send it with one tap. */
export interface Phrase {
  phrasesId: string
  content: string
}

export interface PhrasesApi {
  'GET /phrases/getGamerCommonPhrases': { reply: Phrase[] }
  'POST /phrases/createGamerCommonPhrases': { once: true; input: { content: string } }
  'POST /phrases/updateGamerCommonPhrases': { input: { content: string; phraseId: string } }
  'POST /phrases/setCommonPhrasesTop/:phrasesId': {}
  'POST /phrases/removeGamerCommonPhrases/:phrasesId': {}
}

declare module './contract' {
  interface Endpoints extends PhrasesApi {}
}
