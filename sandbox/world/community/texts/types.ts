/** What players write about one game. */
export interface GameTexts {
  gameId: string
  /** A text, or a title and a text. Topics are written as "#name ". */
  posts: (string | [title: string, text: string])[]
  questions: { title: string; text?: string; answer?: string }[]
  reviews: string[]
  /** Achievements in this game ("打通第七星区"), from which filler posts are built. */
  deeds: string[]
}
