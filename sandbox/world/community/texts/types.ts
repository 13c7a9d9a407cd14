/** What players write about one game. */
export interface GameTexts {
  gameId: string
  /** A text, or a title and a text. Topics stand in them as "#name ". */
  posts: (string | [title: string, text: string])[]
  questions: { title: string; text?: string; answer?: string }[]
  reviews: string[]
  /** What one does in this game ("打通第七星区"): the world's further texts are put together from these. */
  deeds: string[]
}
